/*
 * Lays out the shop's first page as an ordered list of editor blocks. The constants above the list
 * prepare its larger parts: `banners` fill the banner block, `ways` the button group, and the
 * three tiles the picture advert. All of it is evaluated once, while the module loads. The
 * hand-picked goods are therefore copies of name, price and picture from that moment, and each
 * picked id must exist in the catalogue by then.
 */
import { zones } from '../catalogue/listing'
import { picture } from '../pictures'
import { block, gap } from './editor'
import { picked } from './goods'
import { lineIcon } from './line-icons'
import { toCategory, toPage, toPreview, toTab, toZone } from './links'
import { fade, poster } from './posters'
import { toServices } from './services'
import { pickedStores } from './stores'

/**
 * Drawn at 702 by 300, twice the 351 by 150 that the banner block sets as its custom size. Change
 * both together to keep the proportions. The type of `design` is taken from the fourth parameter
 * of `poster`, so it follows any change there.
 */
const slide = (name: string, design: Parameters<typeof poster>[3], link: object) => ({ url: poster(name, 702, 300, design), link })

/**
 * Titles, offers and button texts are part of the drawn picture. Editing "满99减15" here changes
 * what the banner says, not what an order costs. The link belongs to the slide as a whole, not to
 * the drawn button.
 */
const banners = [
  slide('autumn', {
    ground: ['#ff8a4c', '#f2501d'],
    title: '秋日丰收节',
    subtitle: '时令水果 满99减15',
    button: '去尝鲜',
    art: [['red-apple', 62, 62, 46, -12], ['grapes', 78, 42, 50, 10], ['tangerine', 90, 72, 36, 8], ['maple-leaf', 56, 20, 18, 20]],
  }, toCategory('10')),
  slide('camping', {
    ground: ['#5cc49a', '#23836a'],
    title: '把餐桌搬到山里',
    subtitle: '露营装备 轻装出发',
    button: '看装备',
    art: [['tent', 74, 56, 66], ['fire', 92, 78, 26], ['crescent-moon', 92, 20, 18, -10]],
  }, toCategory('90')),
  slide('home', {
    ground: ['#86a8f5', '#5272dc'],
    title: '睡个好觉',
    subtitle: '床品家纺 满399减60',
    button: '换四件套',
    art: [['bed', 76, 58, 62], ['star', 91, 20, 16, 12], ['cloud', 62, 24, 24]],
  }, toCategory('40')),
]

/**
 * All icons are drawn at the same 120 by 120, so entries differ only in emoji, ground and target.
 */
const icon = (text: string, emoji: string, ground: Parameters<typeof picture>[1], link: object) => ({ text, url: picture(emoji, ground, 120, 120), link })

/**
 * Targets come in several kinds: a category, a page by its path, a tab by its name, or a zone of
 * the catalogue. The tab names, such as "nearby" and "classify", must match the `pageUrl` values
 * of the bottom menu in the app's configuration. `toServices` is a finished link and is passed
 * without a call.
 */
const ways = [
  icon('生鲜果蔬', 'red-apple', 'rose', toCategory('10')),
  icon('粮油零食', 'cookie', 'cream', toCategory('20')),
  icon('居家生活', 'couch-and-lamp', 'sky', toCategory('40')),
  icon('数码家电', 'headphone', 'lilac', toCategory('70')),
  icon('美妆个护', 'lipstick', 'rose', toCategory('50')),
  icon('限时秒杀', 'high-voltage', 'cream', toPage('/pages/seckill/seckill')),
  icon('领券中心', 'admission-tickets', 'rose', toPage('/pages/user/coupon/center')),
  icon('签到有礼', 'spiral-calendar', 'sky', toPage('/pages/checkIn/index')),
  icon('超值拼团', 'handshake', 'cream', toPage('/pages/spellGroup/index')),
  icon('电影票', 'popcorn', 'lilac', toPage('/pages/tools/movie/list')),
  icon('鲜啤酒窖', 'beer-mug', 'sand', toPage('/pages/tools/beerDevice/index')),
  icon('附近好店', 'convenience-store', 'mint', toTab('nearby')),
  icon('积分兑换', 'wrapped-gift', 'lilac', toZone(zones.pointsExchange)),
  icon('全部分类', 'shopping-bags', 'sky', toTab('classify')),
  icon('全部服务', 'compass', 'cream', toServices),
]

/**
 * The width is fixed at 343 and only the height varies. The tall tile has 394; two short ones of
 * 190 make 380, which is 14 less.
 */
const tile = (name: string, height: number, design: Parameters<typeof poster>[3], link: object) => ({ url: poster(name, 343, height, design), link })

/**
 * Shared by the tile below and the hot area of the welcome popup, so both lead to the same place.
 * The zone's name goes into the query unencoded, so it must not contain characters such as & or #.
 */
const toNewcomers = toPage(`/pages/newcomers/index?pageTitle=${zones.newcomers}`)

/**
 * The only entry of the advert's `swiperImgList`, and the reason why its indicators are switched
 * off: there is nothing to page through.
 */
const newcomers = tile('newcomers', 394, { ground: ['#ffe9df', '#ffc9b3'], ink: '#5b3a29', centred: true, title: '新人专享', subtitle: '见面礼 9.9 元起', art: [['red-envelope', 50, 64, 44, -8], ['party-popper', 80, 84, 18], ['sparkles', 20, 52, 13]] }, toNewcomers)
/**
 * This tile and the next stand in the advert's `imgList`, in this order.
 */
const arrivals = tile('arrivals', 190, { ground: ['#e8f2ff', '#c5dcff'], ink: '#2d4a7c', title: '新品首发', subtitle: '抢先试一试', art: [['rocket', 80, 56, 64]] }, toZone(zones.newArrivals))
/**
 * Leads to the same page as the button 超值拼团 above; a changed path has to be changed in both.
 */
const teams = tile('teams', 190, { ground: ['#e9f9ee', '#bfe9d0'], ink: '#226048', title: '好友拼团', subtitle: '两三人就成', art: [['wrapped-gift', 80, 56, 60]] }, toPage('/pages/spellGroup/index'))

/**
 * The popup's `uid`, a fixed word so that it is the same after each start. The popup's poster is
 * named by a separate literal that reads the same.
 */
const welcome = 'welcome'

/** The first page of the shop, as its owner arranged it. */
export const home = [
  block('page', { type: '2', backgroundUrl: fade('home-ground', '#fe5c15', 520), headerColor: 'rgba(254, 92, 21, 1)', headerTextColor: '#ffffff' }),
  block('share', { type: '1', title: 'Tarvel商城 · 好东西，慢慢挑', desc: '时令水果、家居好物，每天上新', imgUrl: picture('shopping-bags', 'cream') }),
  block('search', { address: false, backgroundColor: 'rgba(254, 92, 21, 1)', scanIcon: lineIcon('scan-line', '#ffffff') }),
  block('imgBanner', { imgList: banners, isCustomSize: true, customWidth: 351, customHeight: 150, paddingTop: 4 }),
  gap(),
  block('buttonGroup', { list: ways, paddingTop: 0, paddingBottom: 0 }),
  gap(),
  block('notice', { systemIconType: 2 }),
  gap(),
  block('seckill', { layoutType: 6, headTitleText: '限时秒杀', buttonText: '秒杀' }),
  gap(),
  block('imgAdvert', { swiperImgList: [newcomers], imgList: [arrivals, teams], indicatorsShow: false }),
  block('goodsBanner', {
    titleText: '产地直采，当日发货',
    subTitleText: '当季鲜果',
    buttonText: '全部鲜果',
    backgroundType: 1,
    backgroundColor: 'rgba(255, 240, 232, 1)',
    goodsType: 2,
    goodsCategory: { id: '101', name: '时令水果' },
    link: toCategory('101'),
  }),
  block('collage', { layoutType: 2, headTitleText: '好友拼团', headSubTitleText: '人齐就发货', buttonText: '拼团', goodsNumber: 2 }),
  gap(),
  block('businessList', { layoutType: 2, storeList: pickedStores('5') }),
  gap(),
  block('goodsRecommend', { recommendTitleText: '店长推荐', layoutType: 6, goodsList: picked('6001', '3001', '4001', '2001', '5001', '7002') }),
  gap(),
  block('image', {
    imgList: [{ url: poster('showcase', 702, 180, { ground: ['#b79cf2', '#7a5bd0'], title: '装修素材馆', subtitle: '每一种积木，每一种样式', art: [['artist-palette', 84, 54, 74, 8], ['paintbrush', 68, 40, 46, -14]] }), link: toPreview('11') }],
  }),
  gap(),
  block('popup', {
    uid: welcome,
    correlateEvent: 'newUser',
    img: {
      url: poster('welcome', 600, 760, { ground: ['#ff8a4c', '#f2501d'], centred: true, title: '欢迎新朋友', subtitle: '新人专区 好物低至 9.9 元', art: [['red-envelope', 50, 58, 50, -6], ['confetti-ball', 82, 80, 18], ['sparkles', 16, 46, 14]] }),
      hot: [{ left: 0, top: 0, width: 345, height: 490, link: toNewcomers }],
    },
  }),
  block('richText', { paddingBottom: 12, text: '<p style="text-align:center;font-size:17px;font-weight:600;">为你推荐</p>' }),
  block('wholeGoods', { layoutType: 4, categoryGoodsSort: 2, categoryGoodsSortType: 2 }),
]
