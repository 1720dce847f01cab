/** The component of each block name, a folder in components/list. */
const folders: Record<string, string> = {
  userInfo: 'user-info',
  orderIcon: 'order-icon',
  account: 'account',
  commonlyIcon: 'commonly-icon',
  goodsGroup: 'goods-group',
  wholeGoods: 'whole-goods',
  goodsTab: 'goods-tab',
  goodsRecommend: 'goods-recommend',
  goodsLike: 'goods-like',
  boutiqueRecommend: 'boutique-recommend',
  goodsBanner: 'goods-banner',
  notice: 'notice',
  search: 'search',
  imgBanner: 'img-banner',
  searchBanner: 'search-banner',
  image: 'image',
  hot: 'hot',
  imageNav: 'image-nav',
  magicCube: 'magic-cube',
  listNav: 'list-nav',
  blank: 'blank',
  buttonGroup: 'button-group',
  fixedButton: 'fixed-button',
  porcelain: 'porcelain',
  video: 'video',
  richText: 'my-rich-text',
  imgAdvert: 'img-advert',
  classifyTabs: 'classify-tabs',
  information: 'information',
  popup: 'popup',
  businessList: 'business-list',
  orderReminder: 'order-reminder',
  seckill: 'seckill',
  collage: 'collage',
  shopSignboard: 'signboard',
  advancedGrouping: 'advanced-grouping',
}

const onEveryScreen = [
  'goodsGroup',
  'wholeGoods',
  'goodsTab',
  'goodsRecommend',
  'goodsLike',
  'boutiqueRecommend',
  'goodsBanner',
  'magicCube',
  'listNav',
  'blank',
  'buttonGroup',
  'video',
  'richText',
  'imgAdvert',
]

const onPages = [
  ...onEveryScreen,
  'notice',
  'search',
  'imgBanner',
  'searchBanner',
  'image',
  'hot',
  'imageNav',
  'fixedButton',
  'porcelain',
]

/** What each kind of screen draws. Any other name leaves its place empty. */
const screens = {
  home: [...onPages, 'classifyTabs', 'information', 'popup', 'businessList', 'orderReminder', 'seckill', 'collage'],
  user: [...onPages, 'userInfo', 'orderIcon', 'account', 'commonlyIcon', 'information', 'popup'],
  layout: [...onPages, 'userInfo', 'commonlyIcon', 'classifyTabs', 'information', 'popup', 'businessList', 'orderReminder', 'seckill', 'collage'],
  store: [...onPages, 'commonlyIcon', 'classifyTabs', 'seckill', 'collage', 'shopSignboard', 'advancedGrouping'],
  goods: [...onEveryScreen, 'orderReminder'],
}

export type BlockScreen = keyof typeof screens

/** The folder of the block's component, if this screen draws it. */
export const blockFolder = (screen: BlockScreen, name: string) => screens[screen].includes(name) ? folders[name] : undefined
