import type { ApiResponse, Coordinates, RequestOptions, TransportFailure } from './types'
import { successCodes } from '@/common/constants'
import { stored } from '@/common/storage'
import { dropNulls } from '@/common/utils/json'
import { hideMask, showMask } from '@/common/utils/loading-mask'
import { withoutEmpty } from '@/common/utils/query'
import { cookieJar } from './cookie-jar'
import { report } from './events'
import { buildRequestHeaders } from './headers'
import { imHttpBasePath } from './im-urls'
import { hasDotSegment } from './path'
import { addRequestId } from './request-id'

const unsafePath = { code: 400, msg: '' }

/** Builds the request, or rejects a call that needs a login or whose path is unsafe. */
export function requestInterceptor(path: string, options: RequestOptions) {
  const { auth, goLogin, isLoading, filter, isLocation } = options.custom ?? {}
  if (hasDotSegment(path))
    throw unsafePath
  if (auth !== false && !stored.token.get()) {
    report('loginMissing', !!goLogin)
    if (import.meta.env.DEV)
      console.log(`暂未登录,已阻止此次API请求~接口：${path}`)
    throw options
  }
  if (isLoading)
    showMask()

  let location: Coordinates | undefined = stored.userGeolocation.get()
  let { data } = options
  if (Array.isArray(data)) {
    data = JSON.stringify(data)
  }
  else if (data && typeof data === 'object') {
    const { location: given, ...fields } = data as { location?: Coordinates }
    if (given && typeof given === 'object') {
      location = given
      data = fields
    }
    if (filter !== false)
      data = withoutEmpty(data)
  }

  data = addRequestId(data)

  const header: Record<string, string> = { ...buildRequestHeaders(), 'Content-Type': 'application/x-www-form-urlencoded' }
  // #ifdef APP-PLUS
  header.Cookie = cookieJar.header()
  // #endif
  if (location && Number(location.latitude)) {
    const latitude = String(location.latitude)
    const longitude = String(location.longitude)
    Object.assign(header, { latitude, longitude })
    if (isLocation) {
      Object.assign(header, { 'X-LOCATION-LONGITUDE': longitude, 'X-LOCATION-LATITUDE': latitude })
      if (typeof data !== 'string')
        data = { ...data, latitude, longitude }
    }
  }
  return { data, header: { ...header, ...options.header } }
}

const withoutToast = new WeakSet<object>()

/** For a refusal that stands on the page, beside its retry, or that nothing waits for any more. */
export function skipToast(refusal: unknown) {
  if (refusal && typeof refusal === 'object')
    withoutToast.add(refusal)
}

/** Hides the mask; the message waits until the runtime has taken it away. */
export function showResponseMessage(msg?: string, refusal: object = {}) {
  hideMask()
  if (msg)
    setTimeout(() => withoutToast.has(refusal) || report('message', msg), 1000)
}

const unreadable: TransportFailure = { errMsg: 'request:fail unreadable response' }

/** Every response passes here: a success resolves, an expired login ends, a refusal says why. */
export async function responseInterceptor<Result>(
  response: { data: unknown, statusCode?: number, header?: Record<string, string>, cookies?: string[] },
  { baseURL, custom: { isLoading, showMsg, getError, parseJson, ignoreExpiry } = {} }: RequestOptions,
  sentHeader: Record<string, string>,
): Promise<Result> {
  if (isLoading)
    hideMask()
  if (!response.data || typeof response.data !== 'object')
    throw unreadable
  const envelope = dropNulls(response.data as ApiResponse)
  const { code, ok, msg } = envelope
  if (showMsg)
    showResponseMessage(msg)
  keepCookies(response)

  if (successCodes.includes(code) || ok)
    return (parseJson ? { ...envelope, data: dropNulls(JSON.parse(envelope.data as string)) } : envelope) as Result

  if (code === 401 || code === 403 || (typeof ok === 'boolean' && code === 1001)) {
    const isChatLoginOnly = code === 1001 && baseURL === imHttpBasePath()
    // A late response to a former login says nothing about the present one
    if (!ignoreExpiry && !isChatLoginOnly && sentHeader.Authorization === stored.token.get())
      report('loginExpired')
    if (ignoreExpiry && showMsg === undefined)
      showResponseMessage(msg)
    throw envelope
  }
  if (code === 511 || code === 503) {
    report('shopUnavailable', code)
    throw envelope
  }
  // A server that fails midway may still have carried out the request
  const broken: TransportFailure | undefined = Number(response.statusCode) >= 500 ? { errMsg: 'request:fail server error' } : undefined
  if (showMsg === undefined)
    showResponseMessage(msg, broken ?? envelope)
  if (broken)
    throw broken
  // JSON that is no envelope comes from a gateway on the way, and refuses nothing
  if ((code ?? ok ?? null) === null)
    throw unreadable
  if (getError)
    return envelope as Result
  throw envelope
}

function keepCookies({ header = {}, cookies }: { header?: Record<string, string>, cookies?: string[] }) {
  // #ifdef APP-PLUS
  const name = Object.keys(header).find(name => name.toLowerCase() === 'set-cookie')
  for (const text of cookies?.length ? cookies : name ? header[name].split(/,(?=[^;,]+=)/) : []) {
    const pair = text.split(';')[0]
    const middle = pair.indexOf('=')
    if (middle > 0)
      cookieJar.set(pair.slice(0, middle).trim(), pair.slice(middle + 1))
  }
  // #endif
}
