import { withQuery } from '@/common/utils/query'

/** What callers get for any failure of a map service. */
export const mapFailure = () => ({ status: 500 })

/** Says why, in development; the URL goes without its query, for that holds the key. */
export function failed(url: string, reason: unknown) {
  if (import.meta.env.DEV)
    console.log(`map service: ${url}`, reason)
  return mapFailure()
}

/**
 * Asks a map provider. Not through the shop's client: token, tenant and cookies are none of a provider's business.
 * Resolves with the body of a 200.
 */
export function getJson<Body>(url: string, data: object) {
  return new Promise<Body>((resolve, reject) => uni.request({
    url: withQuery(url, { ...data }),
    success: ({ statusCode, data }) => statusCode === 200 && data && typeof data === 'object'
      ? resolve(data as Body)
      : reject(failed(url, statusCode)),
    fail: ({ errMsg }) => reject(failed(url, errMsg)),
  }))
}
