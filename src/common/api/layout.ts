import type { Code } from '@/common/utils/code'
import { apiClient, apiPath } from '@/common/request'

/** Where a tap on server-described content leads. Which fields are set decides the kind. */
export interface LayoutLink {
  linkName?: string
  pageName?: string
  /** A page path, a web URL, a form's id or a pop-up's key, by kind. */
  linkUrl?: string
  /** The tab a tab link names: home, classify, cart, nearby or userInfo. */
  pageUrl?: string
  /** The decoration page of a tab item. */
  pageId?: string | number
  /** 2 marks a tab link … */
  pageType?: number | string
  /** … and, on items of the tab bar, so does this. */
  type?: number | string
  isLayoutForm?: boolean
  isOther?: boolean
  isMp?: boolean
  /** 1 a WeChat mini program, 2 one of the host application, 3 one given by its company. */
  mpType?: number | string
  appId?: string
  originalId?: string
  path?: string
  appid?: string
  corpId?: string
  corpUrl?: string
  isAppSystemApi?: boolean
  /** 1 scans a code. */
  appSystemApiType?: number | string
  isPopup?: boolean
}

/** One block of a page: which component draws it, and with what. */
export interface LayoutItem {
  componentsName: string
  componentsId?: string
  [option: string]: any
}

export interface LayoutPage {
  pageId: string | number
  pageName: string
  /** 1 home, 2 user centre, 3 goods detail. */
  pageType: Code
  /** `pageLayout` is the JSON text of the page's `LayoutItem` list. */
  text?: { pageLayout?: string }
  [option: string]: any
}

export interface ServerTabItem {
  text: string
  /** The icons are pictures, not glyphs. */
  custom?: boolean
  default_img?: string
  active_img?: string
  icon?: string
  link?: LayoutLink
}

export interface AppConfig {
  pages: LayoutPage[]
  /** `layout` is the JSON text of the splash option. */
  start?: { layout?: string }
  isRefund?: string
  /** Name of the skin. */
  globalBg?: string
  bottomMenus?: {
    cssDefault?: string
    cssSelect?: string
    cssBg?: string
    cssClass?: number | string
    /** JSON text of a `ServerTabItem` list. */
    layout?: string
  }
}

export const getConfigInit = () => apiClient.get<never, AppConfig>('system/api/config/init', { custom: { auth: false } })

export function getPageDetail(id: string | number) {
  return apiClient.get<LayoutPage>(apiPath`system/api/page/detail/${id}`, { custom: { auth: false } })
}

/** The page that a store's merchant arranged. */
export function getStoreHomePage(storeId: string | number) {
  return apiClient.get<LayoutPage>(apiPath`merchant/customer/page/home/${storeId}`, { custom: { auth: false } })
}

/** Any page of a store, by its own id. */
export function getStorePageDetail(id: string | number) {
  return apiClient.get<LayoutPage & { storeId?: string | number }>(apiPath`merchant/customer/page/detail/${id}`, { custom: { auth: false } })
}
