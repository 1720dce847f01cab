import type { Routes } from '../routes'
import { agreements } from '../account/agreements'
import { guest } from '../routes'

const tab = (text: string, icon: string, pageUrl: string) => ({ text, icon, custom: false, link: { type: 2, pageType: 2, pageUrl } })

const appConfig = {
  pages: [
    { pageId: 1, pageName: '首页', pageType: 1, text: { pageLayout: '[]' } },
    { pageId: 2, pageName: '我的', pageType: 2, text: { pageLayout: '[]' } },
    { pageId: 3, pageName: '商品详情', pageType: 3, text: { pageLayout: '[]' } },
  ],
  start: { layout: JSON.stringify({ open: false }) },
  isRefund: 'true',
  globalBg: 'orange',
  bottomMenus: {
    cssDefault: 'rgba(128, 128, 128, 1)',
    cssSelect: '',
    cssBg: 'rgba(255, 255, 255, 1)',
    cssClass: 1,
    layout: JSON.stringify([
      tab('首页', 'icon-shouye', 'home'),
      tab('分类', 'icon-a-fenlei1', 'classify'),
      tab('附近', 'icon-dianpu', 'nearby'),
      tab('购物车', 'icon-a-gouwuche1', 'cart'),
      tab('个人中心', 'icon-wode', 'userInfo'),
    ]),
  },
}

/** What the app asks for before it shows anything. */
export const startUp: Routes = {
  'GET system/api/basics/qiniu': guest(() => ({ siteCurrency: '￥', siteClient: 'zh_CN', host: '' })),
  'GET system/api/basics/customer': guest(() => ({
    data: { agreements, customerInfos: [], registerModel: 'phone,email', registerType: 'salt', rechargeOpen: 'true' },
  })),
  'GET system/api/config/init': guest(() => appConfig),
}
