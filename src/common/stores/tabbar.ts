import type { AppConfig, LayoutLink, ServerTabItem } from '@/common/api/layout'
import { parseJson } from '@/common/utils/json'
import { recordsOf } from '@/common/utils/records'
import { rgbaToHex } from './skins'

export interface TabbarItem extends ServerTabItem {
  index: number
  link: LayoutLink
  /** A picture's path on the file host, or the name of a glyph. */
  iconPath: string
  selectedIconPath: string
}

export interface TabbarOption {
  inactiveColor: string
  activeColor: string
  bgColor: string
  /** 2 shows icons only, 3 texts only. */
  style: number | string
}

/** The tab bar of a single store's app. */
export function storeTabbar(): TabbarItem[] {
  const items = [
    ['首页', 'home', 'icon-shouye'],
    ['分类', 'classify', 'icon-a-fenlei1'],
    ['购物车', 'cart', 'icon-a-gouwuche1'],
    ['个人中心', 'userInfo', 'icon-wode'],
  ]
  return items.map(([title, pageUrl, icon], index) => ({
    index,
    custom: false,
    link: { type: 2, pageUrl },
    text: title,
    iconPath: icon,
    selectedIconPath: icon,
  }))
}

/** The tab bar that the shop's owner arranged. */
export function serverTabbar({ bottomMenus: menus = {} }: AppConfig): { option: TabbarOption, items: TabbarItem[] } {
  const items = menus.layout ? parseJson<ServerTabItem[]>(menus.layout) : []
  if (!Array.isArray(items))
    throw new Error('The tab bar cannot be read')
  return {
    option: {
      inactiveColor: rgbaToHex(menus.cssDefault),
      activeColor: rgbaToHex(menus.cssSelect),
      bgColor: menus.cssBg || '',
      style: menus.cssClass ?? 1,
    },
    items: recordsOf(items).map((item, index) => ({
      ...item,
      index,
      link: item.link ?? {},
      iconPath: (item.custom ? item.default_img : item.icon) ?? '',
      selectedIconPath: (item.custom ? item.active_img : item.icon) ?? '',
    })),
  }
}
