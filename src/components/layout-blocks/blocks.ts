/** The kinds of screens that draw blocks: the home tab, the user centre, any other page of the shop, a store's, and that of a goods. */
export type BlockScreen = 'home' | 'user' | 'layout' | 'store' | 'goods'

const onPages: BlockScreen[] = ['home', 'user', 'layout', 'store']
const everywhere: BlockScreen[] = [...onPages, 'goods']

/** Each block by its name on the server: its folder in components/list, and the screens that draw it. On any other its place stays empty. */
const blocks = new Map<string, [folder: string, screens: BlockScreen[]]>(Object.entries({
  userInfo: ['user-info', ['user', 'layout']],
  orderIcon: ['order-icon', ['user']],
  account: ['account', ['user']],
  commonlyIcon: ['commonly-icon', ['user', 'layout', 'store']],
  goodsGroup: ['goods-group', everywhere],
  wholeGoods: ['whole-goods', everywhere],
  goodsTab: ['goods-tab', everywhere],
  goodsRecommend: ['goods-recommend', everywhere],
  goodsLike: ['goods-like', everywhere],
  boutiqueRecommend: ['boutique-recommend', everywhere],
  goodsBanner: ['goods-banner', everywhere],
  notice: ['notice', onPages],
  search: ['search', onPages],
  imgBanner: ['img-banner', onPages],
  searchBanner: ['search-banner', onPages],
  image: ['image', onPages],
  hot: ['hot', onPages],
  imageNav: ['image-nav', onPages],
  magicCube: ['magic-cube', everywhere],
  listNav: ['list-nav', everywhere],
  blank: ['blank', everywhere],
  buttonGroup: ['button-group', everywhere],
  fixedButton: ['fixed-button', onPages],
  porcelain: ['porcelain', onPages],
  video: ['video', everywhere],
  richText: ['my-rich-text', everywhere],
  imgAdvert: ['img-advert', everywhere],
  classifyTabs: ['classify-tabs', ['home', 'layout', 'store']],
  information: ['information', ['home', 'user', 'layout']],
  popup: ['popup', ['home', 'user', 'layout']],
  businessList: ['business-list', ['home', 'layout']],
  orderReminder: ['order-reminder', ['home', 'layout', 'goods']],
  seckill: ['seckill', ['home', 'layout', 'store']],
  collage: ['collage', ['home', 'layout', 'store']],
  shopSignboard: ['signboard', ['store']],
  advancedGrouping: ['advanced-grouping', ['store']],
}))

/** The folder of the block's component, if this screen draws it. */
export function blockFolder(screen: BlockScreen, name: string) {
  const [folder, screens] = blocks.get(name) ?? []
  return screens?.includes(screen) ? folder : undefined
}
