import { settings } from '@/common/settings'
// #ifdef H5
import { pageOrigin } from '@/common/platform/page.h5'
// #endif

/** A setting that is only a path lies on the API's host: a phone has no host of its own. */
export function onApiHost(url: string, apiBase = settings.apiBase) {
  return /^\w+:\/\//.test(url) ? url : `${/^\w+:\/\/[^/]+/.exec(apiBase)?.[0] ?? ''}/${url.replace(/^\//, '')}`
}

/** Where the messaging server's HTTP interface is served. */
export const imHttpBasePath = () => onApiHost(settings.imHttpBase)

export function imSocketUrl() {
  let url = onApiHost(settings.imSocketUrl)
  // #ifdef H5
  url = onApiHost(url, pageOrigin())
  // #endif
  return url.replace(/^http/, 'ws')
}
