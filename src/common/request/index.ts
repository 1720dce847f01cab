import type { Page } from './page'
import type { ApiResponse, RequestOptions, UploadOptions } from './types'
import { settings } from '@/common/settings'
import { parseJson } from '@/common/utils/json'
import { hideMask } from '@/common/utils/loading-mask'
import { appendQuery, encodeFields } from '@/common/utils/query'
import { requestInterceptor, responseInterceptor } from './interceptors'
import { pageOf } from './page'

export { cookieJar } from './cookie-jar'
export { buildRequestHeaders, jsonHeader } from './headers'
export { imHttpBasePath } from './im-urls'
export { type Page, pageOf } from './page'
export { apiPath } from './path'
export { withRequestId } from './request-id'
export * from './types'

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'

const join = (base: string, path: string) => `${base.replace(/\/$/, '')}/${path.replace(/^\//, '')}`

function urlOf(path: string, { baseURL = settings.apiBase, params }: RequestOptions) {
  return appendQuery(join(baseURL, path), encodeFields(params ?? {}))
}

/** No response came: the loading mask is hidden all the same. */
function withoutMask({ custom }: RequestOptions, failure: unknown) {
  if (custom?.isLoading)
    hideMask()
  return failure
}

async function send<Result>(method: Method, path: string, options: RequestOptions = {}): Promise<Result> {
  const { data, header } = requestInterceptor(path, options)
  const isForm = header['Content-Type'].includes('form-urlencoded')
  const url = urlOf(path, options)
  const fields = data && typeof data === 'object' ? { ...data } : undefined
  const inQuery = method === 'GET' && fields
  return new Promise((resolve, reject) => uni.request({
    url: inQuery ? appendQuery(url, encodeFields(fields)) : url,
    method,
    data: inQuery ? undefined : isForm && fields ? encodeFields(fields) : data,
    header,
    withCredentials: options.withCredentials,
    success: response => responseInterceptor<Result>(response, options, header).then(resolve, reject),
    fail: failure => reject(withoutMask(options, failure)),
  }))
}

/**
 * The only client of the shop's server. Resolves with the whole response when it is a success, and rejects otherwise: with
 * the response, with the options of a call that was not sent, or with the transport's failure (see `isLost`).
 *
 * `get<Data, Beside>` names what stands in the response's `data`, and what beside its code: `never` where there is no `data`.
 */
export const apiClient = {
  get: <Data = unknown, Beside = unknown>(path: string, options?: RequestOptions) => send<ApiResponse<Data, Beside>>('GET', path, options),
  /** Sums, counts and trends. Where there is nothing to sum up, the server says null: the summary is there, and empty. */
  async getSummary<Summary extends object>(path: string, options?: RequestOptions): Promise<ApiResponse<Partial<Summary>>> {
    const response = await send<ApiResponse<Partial<Summary> | undefined>>('GET', path, options)
    return { ...response, data: response.data ?? {} }
  },
  /** One page of a list, and whatever else the response has beside it: `getPage<Fan, { count: number }>`. */
  async getPage<Row, Beside = unknown>(path: string, options?: RequestOptions): Promise<Page<Row> & Beside> {
    const response = await send<ApiResponse<unknown, Beside>>('GET', path, options)
    return { ...response, ...pageOf<Row>(response) }
  },
  post: <Data = unknown, Beside = unknown>(path: string, options?: RequestOptions) => send<ApiResponse<Data, Beside>>('POST', path, options),
  put: <Data = unknown, Beside = unknown>(path: string, options?: RequestOptions) => send<ApiResponse<Data, Beside>>('PUT', path, options),
  delete: <Data = unknown, Beside = unknown>(path: string, options?: RequestOptions) => send<ApiResponse<Data, Beside>>('DELETE', path, options),

  async upload<Data = unknown, Beside = unknown>(path: string, options: UploadOptions): Promise<ApiResponse<Data, Beside>> {
    const { header } = requestInterceptor(path, options)
    const { 'Content-Type': _, ...ownHeader } = header // the transport writes the boundary of the form itself
    return new Promise((resolve, reject) => uni.uploadFile({
      url: urlOf(path, options),
      filePath: options.filePath,
      name: options.name,
      formData: options.formData,
      header: ownHeader,
      success: response => responseInterceptor<ApiResponse<Data, Beside>>(
        { ...response, data: parseJson(response.data) ?? response.data },
        options,
        header,
      ).then(resolve, reject),
      fail: failure => reject(withoutMask(options, failure)),
    }))
  },
}
