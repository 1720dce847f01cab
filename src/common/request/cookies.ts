import { safeDecode } from '@/common/utils/query'
import { cookieJar } from './cookie-jar'
// #ifdef H5
import { pageCookie, removePageCookie } from '@/common/platform/page.h5'
// #endif

/** A cookie's value as the server wrote it, from the phone's jar or the browser's. */
export function readCookie(name: string) {
  // #ifdef H5
  if (name)
    return pageCookie(name)
  // #endif
  return safeDecode(cookieJar.get(name) ?? '')
}

export function forgetCookie(name: string) {
  // #ifdef H5
  if (name)
    removePageCookie(name)
  // #endif
  cookieJar.remove(name)
}
