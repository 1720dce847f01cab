import { apiClient, apiPath } from '@/common/request'

/** One entry of a server dictionary: a stored value and the text for it. */
export interface DictItem {
  dictValue: string
  dictLabel: string
  /** "0": the state is shown in the skin's colour. */
  cssClass: string
  dictCode: number | string
}

export interface Agreement { id: number, status: string | number, content: string, remark: string }

export interface CustomerBasics {
  agreements: Agreement[]
  customerInfos: unknown[]
  registerModel: string
  registerType: string
  /** Wallets can be topped up. */
  rechargeOpen?: string | boolean
}

interface SiteBasics { siteCurrency?: string, siteClient?: string, host?: string }

const guests = { custom: { auth: false } }

export const getBasicsQiniu = () => apiClient.get<never, SiteBasics>('system/api/basics/qiniu', guests)

export const getMapKeys = () => apiClient.get<{ keyType: string, key: string[] }>('system/api/basics/keyMap', guests)

export const getBasicsCustomer = () => apiClient.get<CustomerBasics>('system/api/basics/customer', guests)

export const getDictData = (type: string) => apiClient.get<DictItem[]>(apiPath`system/dict/data/type/${type}`)

export interface AppVersionInfo {
  appVersion: string
  /** What is new. */
  appVersionMsg?: string
  /** A package of the app's own files, for small steps. */
  hotUpdateUrl?: string
  /** Where the whole app is to be had. */
  appIosUrl?: string
  appAndroidUrl?: string
}

export const getAppVersionInfo = () => apiClient.get<AppVersionInfo | undefined>('system/api/basics/app/version/info', guests)

/** Stores a file; `url` is its path on the file host. */
export function uploadFile(filePath: string) {
  return apiClient.upload<{ url: string, domain: string }>('system/api/file/upload', { filePath, name: 'file', custom: { goLogin: true } })
}
