import { defaultLocale } from '@/common/constants'
import { stored } from '@/common/storage'

/** For the operations that take a JSON body; all others take a form. */
export const jsonHeader = { 'Content-Type': 'application/json' }

/**
 * The user, the shop and the language of a request. Read from storage each time: a native view has its own copy
 * of this module, which a login does not update.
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
