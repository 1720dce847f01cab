import type { PageUrl } from './page-url'

/**
 * The pages that links from outside may open. A page that the app shares has to stand here: the api function that makes
 * its link takes no other.
 */
const sharedPages = [
  '/pages/tabbar/index',
  '/pages/tabbar/classify',
  '/pages/tabbar/nearby',
  '/pages/tabbar/shoppingCart',
  '/pages/tabbar/user',
  // What shoppers send each other: posters, cards, coupon codes, invitations
  '/pages/classify/goods/info/index',
  '/pages/classify/searchResult',
  '/pages/store/index',
  '/pages/nearby/store/info',
  '/pages/systemPay/nearby/goods/index',
  '/pages/spellGroup/invitation/index',
  '/pages/user/discuss/info',
  '/pages/public/account/register',
  // What the shop itself advertises
  '/pages/tabbar/layout',
  '/pages/preview/index',
  '/pages/systemPay/layoutForm/index',
  '/pages/information/index',
  '/pages/information/info',
  '/pages/course/index',
  '/pages/course/detail',
  '/pages/liveBroadcast/index',
  '/pages/classify/detail',
  '/pages/classify/reservation/index',
  '/pages/newcomers/index',
  '/pages/seckill/seckill',
  '/pages/spellGroup/index',
  '/pages/user/coupon/center',
  '/pages/checkIn/index',
  '/pages/tools/movie/list',
  '/pages/attractInvest/index',
  '/pages/store/join/index',
  // What its messages to a buyer are about
  '/pages/order/index',
  '/pages/systemPay/order/details/index',
  // What the codes at counters and machines lead to
  '/pages/nearby/pay',
  '/pages/systemPay/nearby/pay',
  '/pages/systemPay/beerDevice/orderPay',
  '/pages/systemPay/device/orderPay',
] as const satisfies PageUrl[]

export type SharedPage = typeof sharedPages[number]

export const isShared = (url: string): url is SharedPage => (sharedPages as readonly string[]).includes(url.split('?')[0])
