import { defaultLocale } from '@/common/constants'
import { stored } from '@/common/storage'

/**
 * Who asks, for which shop and in which language. Read from storage for each request: a native view has its own copy
 * of this module, which hears of no login.
 */
export function buildRequestHeaders() {
  const headers: Record<string, string> = { lang: stored.locale.get() ?? defaultLocale }
  const token = stored.token.get()
  const tenant = stored.tenant.get()
  if (token)
    headers.Authorization = token
  if (tenant) {
    headers.tenant = tenant
    headers.StorePrivateSphereId = stored.storeId.get() ?? ''
  }
  return headers
}
