import { picture } from '../pictures'
import { block, gap } from './editor'
import { toForm, toPage, toPreview } from './links'

const icon = (text: string, emoji: string, linkUrl: string) => ({ text, url: picture(emoji, 'snow', 120, 120), link: toPage(linkUrl) })

/** The user centre. */
export const userCentre = [
  block('page', { headerColor: 'rgba(254, 92, 21, 1)', headerTextColor: '#ffffff' }),
  block('userInfo'),
  gap(),
  block('orderIcon'),
  gap(),
  block('commonlyIcon', {
    titleText: '常用功能',
    list: [
      icon('收货地址', 'house-with-garden', '/pages/user/receivingAddress/index'),
      icon('我的收藏', 'red-heart', '/pages/user/collect/index'),
      icon('浏览足迹', 'footprints', '/pages/user/footmark'),
      icon('优惠券', 'admission-tickets', '/pages/user/coupon/index'),
      icon('我的拼团', 'busts-in-silhouette', '/pages/spellGroup/mine'),
      icon('我的预约', 'spiral-calendar', '/pages/order/reservation/index'),
      icon('银行卡', 'credit-card', '/pages/user/bankCard/index'),
      icon('意见反馈', 'speech-balloon', '/pages/user/feedback'),
    ],
  }),
  gap(),
  block('account'),
  gap(),
  block('blank', { componentsId: 'CashRegisterUserCode', paddingX: 12, radiusTop: 8, radiusBottom: 8 }),
  gap(),
  block('listNav', {
    list: [
      { titleText: '资讯中心', url: picture('newspaper', 'snow', 96, 96), link: toPage('/pages/information/index') },
      { titleText: '装修素材馆', url: picture('artist-palette', 'snow', 96, 96), link: toPreview('11') },
      { titleText: '入驻申请', url: picture('department-store', 'snow', 96, 96), link: toForm('1') },
      { titleText: '设置', url: picture('gear', 'snow', 96, 96), link: toPage('/pages/public/setting/index') },
    ],
  }),
  gap(),
  block('goodsLike', { linkTitleText: '猜你喜欢' }),
]
