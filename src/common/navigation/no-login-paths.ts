/** Pages that a guest may open. */
const paths = new Set([
  '/pages/404',
  '/pages/splash',
  '/pages/web',
  '/pages/preview/index',
  '/pages/public/txt',
  '/pages/classify/detail',
  '/pages/classify/search/index',
  '/pages/classify/searchResult',
  '/pages/nearby/store/info',
  '/pages/nearby/search',
  '/pages/nearby/searchResult',
  '/pages/nearby/city',
  '/pages/nearby/pay',
  '/pages/store/index',
  '/pages/store/map',
  '/pages/store/preview',
  '/pages/seckill/seckill',
  '/pages/user/discuss/info',
  '/pages/systemPay/nearby/pay',
  '/pages/tools/brandAggregation/nearbyStore',
])

const areas = /\/pages\/(?:tabbar|public\/account|classify\/goods|information)\/|\/pages\/payResult\/index/

export const needsNoLogin = (path: string) => paths.has(path) || areas.test(path)
