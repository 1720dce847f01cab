/*
 * Holds the settings of the app as a whole: its pages, its opening screen and its bottom menu. The
 * opening screen and the menu are embedded as JSON strings, so the compiler does not check their
 * fields against `AppConfig`, and a reader has to parse them first.
 */
import type { AppConfig } from '../../src/common/api/layout'
import type { Plain } from '../../src/common/utils/code'
import { toCategory } from './links'
import { tabPages } from './pages'
import { poster } from './posters'

/**
 * A menu entry that leads to a page by name. The entry 发现 is written out by hand because its link
 * carries a `pageId` instead.
 */
const tab = (text: string, icon: string, pageUrl: string) => ({ text, icon, custom: false, link: { type: 2, pageType: 2, pageUrl } })

/** Shown while the app opens, once the owner switches it on. */
const splash = {
  open: false,
  openType: 1,
  timing: 3,
  showType: 1,
  showCount: 1,
  imgList: [{
    url: poster('splash', 750, 1624, { ground: ['#ff9a5a', '#f2501d'], centred: true, title: 'Tarvel商城', subtitle: '好东西，慢慢挑', art: [['shopping-bags', 50, 52, 24, -6], ['maple-leaf', 20, 36, 6, 20], ['red-apple', 80, 70, 8, 12]] }),
    link: toCategory('10'),
  }],
}

/** How the owner set up the app as a whole. */
export const appConfig: Plain<AppConfig> = {
  pages: tabPages,
  start: { layout: JSON.stringify(splash) },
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
      { text: '发现', icon: 'icon-shoucang1', custom: false, link: { pageId: 12 } },
      tab('附近', 'icon-dianpu', 'nearby'),
      tab('购物车', 'icon-a-gouwuche1', 'cart'),
      tab('个人中心', 'icon-wode', 'userInfo'),
    ]),
  },
}
