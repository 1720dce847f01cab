/*
 * Lays out the user centre as a list of blocks, which pages.ts turns into JSON as page 2. The list
 * is built once, at load, and the icons and the partner's page are published on the way, so their
 * paths are ready to stand in the options. The account kinds are divided here: the everyday ones
 * fill the account block, and the rest go to the userInfo block as filterZeroAccounts.
 */
import type { LayoutLink } from '../../src/common/api/layout'
import { accountKinds } from '../account/kinds'
import { zones } from '../catalogue/listing'
import { publishFile } from '../files'
import { block, gap } from './editor'
import { lineIcon } from './line-icons'
import { ownHost, toForm, toPage, toPreview, toZone } from './links'
import { toServices } from './services'

const accent = '#fe5c15'
/**
 * An entry for the commonlyIcon block, with its icon in the accent colour. The colour becomes part
 * of the file's name, as in wine-line-fe5c15.svg, so the same icon in grey is a separate file.
 */
const icon = (text: string, name: string, link: LayoutLink) => ({ text, url: lineIcon(name, accent), link })
/**
 * An entry for the listNav block, which has its words in titleText instead of text. Without a
 * colour, lineIcon draws in its default grey.
 */
const row = (titleText: string, name: string, link: object) => ({ titleText, url: lineIcon(name), link })

/** Accounts that every shopper sees; the others show once something is on them. */
const everyday = ['yue', 'jifen', 'quanyizhi']
/**
 * These are strategy names, while the account block below gets the ids of the everyday kinds. A
 * kind added to accountKinds lands here unless everyday names it too.
 */
const occasional = accountKinds.map(({ strategy }) => strategy).filter(strategy => !everyday.includes(strategy))

/**
 * Gives undefined when no kind has this strategy, and JSON.stringify then leaves that key out of
 * the page.
 */
const chosen = (strategy: string) => accountKinds.find(kind => kind.strategy === strategy)

/**
 * publishFile gives a path that begins with a slash, so putting ownHost before it makes a full
 * URL. The type has to name the charset, because the HTML itself does not and its text is Chinese.
 * Both partner URLs lead to this one page.
 */
const exchangeSite = ownHost + publishFile('exchange.html', {
  type: 'text/html; charset=utf-8',
  content: '<meta name="viewport" content="width=device-width"><title>数据交易中心</title><h2>数据交易中心</h2><p>演示站点：正式环境中，这里是合作方的交易页面。</p>',
})

/** The points that are traded at the shop's partner. */
const partner = {
  showZEB: true,
  zebAccount: chosen('zeb'),
  extractAccount: chosen('tiquzhanghu'),
  zebFireAccount: chosen('huomiao'),
  zebHomeUrl: exchangeSite,
  zebLoginUrl: exchangeSite,
  zebfire: '<p>小火苗是完成每日任务得到的奖励，用于把 ZEB 提取至可用。</p><p>小火苗充足时可提取 <b>75%</b> 的 ZEB，不足时仅可提取 <b>65%</b>。提取后不可转回。</p>',
}

/** The user centre. */
export const userCentre = [
  block('page', { headerColor: 'rgba(254, 92, 21, 1)', headerTextColor: '#ffffff' }),
  block('userInfo', { ...partner, filterZeroAccounts: occasional, accountBackgroundColor: 'rgba(62, 43, 34, 1)', accountNameColor: 'rgba(255, 226, 200, 1)', accountTextColor: 'rgba(255, 226, 200, 1)' }),
  gap(),
  block('orderIcon', { list: ['wallet-4-line', 'package-2-line', 'truck-line', 'comment-2-line', 'refund-cny-line'].map(name => lineIcon(name)) }),
  gap(),
  block('blank', { componentsId: 'userProfitStatistic', paddingX: 12, radiusTop: 8, radiusBottom: 8 }),
  gap(),
  block('commonlyIcon', {
    titleText: '常用功能',
    list: [
      icon('我的钱包', 'wallet-3-line', toPage('/pages/user/wallet/index')),
      icon('优惠券', 'coupon-line', toPage('/pages/user/coupon/index')),
      icon('每日签到', 'calendar-2-line', toPage('/pages/checkIn/index')),
      icon('消息中心', 'notification-line', toPage('/pages/public/msg/index')),
      icon('收货地址', 'location-line', toPage('/pages/user/receivingAddress/index')),
      icon('我的收藏', 'heart-line', toPage('/pages/user/collect/index')),
      icon('浏览足迹', 'history-line', toPage('/pages/user/footmark')),
      icon('邀请好友', 'user-add-line', toPage('/pages/invite/index')),
      icon('超值拼团', 'group-2-line', toPage('/pages/spellGroup/index')),
      icon('我的预约', 'calendar-time-add-line', toPage('/pages/order/reservation/index')),
      icon('我的次卡', 'card-pay-line', toPage('/pages/user/timeCard/index')),
      icon('我的酒窖', 'wine-line', toPage('/pages/tools/beerDevice/index')),
      icon('电影票', 'movie-line', toPage('/pages/tools/movie/list')),
      icon('银行卡', 'bank-card-line', toPage('/pages/user/bankCard/index')),
      icon('积分兑换', 'gift-line', toZone(zones.pointsExchange)),
      icon('全部服务', 'classify-2-line', toServices),
    ],
  }),
  gap(),
  block('account', { showAccount: 1, accountList: accountKinds.filter(({ strategy }) => everyday.includes(strategy)).map(({ id }) => ({ id })) }),
  gap(),
  block('blank', { componentsId: 'CashRegisterUserCode', paddingX: 12, radiusTop: 8, radiusBottom: 8 }),
  gap(),
  block('listNav', {
    list: [
      row('资讯中心', 'news-line', toPage('/pages/information/index')),
      row('装修素材馆', 'palette-line', toPreview('11')),
      row('我要开店', 'store-2-line', toPage('/pages/store/join/index')),
      row('入驻申请', 'shop-line', toForm('1')),
      row('意见反馈', 'chat-3-line', toPage('/pages/user/feedback')),
      row('设置', 'settings-3-line', toPage('/pages/public/setting/index')),
    ],
  }),
  gap(),
  block('goodsLike', { linkTitleText: '猜你喜欢' }),
]
