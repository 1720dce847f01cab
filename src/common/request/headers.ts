import { defaultLocale } from '@/common/constants'

type Headers = Record<string, string>

let defaults: Headers = {}

export const defaultHeaders = () => defaults

/** Who asks, for which shop and in which language, as storage says it now. */
export function buildRequestHeaders(): Headers {
  const headers: Headers = { lang: uni.getStorageSync('locale') || defaultLocale }
  const token = uni.getStorageSync('token')
  const tenant = uni.getStorageSync('tenant')
  if (token)
    headers.Authorization = token
  if (tenant) {
    headers.tenant = tenant
    headers.StorePrivateSphereId = uni.getStorageSync('storeId') || ''
  }
  return headers
}

/** To be called whenever the token, the language or the store changed. */
export function applyRequestHeaders() {
  defaults = { ...buildRequestHeaders(), 'Content-Type': 'application/x-www-form-urlencoded' }
}
