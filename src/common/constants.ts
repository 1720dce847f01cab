import type { PageUrl } from './navigation/page-url'

/** Response codes that count as success. */
export const successCodes = [200]

export const defaultLocale = 'zh_CN'

/** Tab texts that the app translates itself; any other is shown as the server sends it. */
export const tabbarTitles = ['首页', '分类', '购物车', '个人中心']

/** The tab page behind each name that a link or a tab item can carry. */
export const tabbarPagePath: Record<string, PageUrl> = {
  home: '/pages/tabbar/index',
  classify: '/pages/tabbar/classify',
  cart: '/pages/tabbar/shoppingCart',
  nearby: '/pages/tabbar/nearby',
  userInfo: '/pages/tabbar/user',
}

export const loginPage = '/pages/public/account/appLogin'

/** The other login page: it asks the application that this app runs in. */
export const oneTapLoginPage = '/pages/public/account/supperAppLogin'

/** Where the app is taken to be while nobody knows: latitude, longitude. */
export const defaultCoordinates = [28.08452, 112.9127] as const
