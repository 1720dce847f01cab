/** The envelope of every response. Some operations put their payload beside the code: `ApiResponse<never, { total: number }>`. */
export type ApiResponse<Data = unknown, Beside = unknown> = { code: number, msg: string, data: Data, ok?: boolean } & Beside

/** Which page of a list is asked for, counted from 1. */
export interface PageQuery { pageNum?: number, pageSize?: number }

export interface Coordinates { latitude: number | string, longitude: number | string }

/** Options of a single call. */
interface RequestFlags {
  /** false: guests may call it. Otherwise a call without a stored token is not sent. */
  auth?: boolean
  /** A guest who calls it is shown the login page. */
  goLogin?: boolean
  /** A response that says "not logged in" is a plain refusal and ends no login: for the logout itself, and for a session of another kind. */
  ignoreExpiry?: boolean
  /** A loading mask covers the page until the response arrives. */
  isLoading?: boolean
  /** true: every response's message is shown; false: none is. Otherwise failures are. */
  showMsg?: boolean
  /** A refusal resolves like a success. */
  getError?: boolean
  /** The response's data is JSON text. */
  parseJson?: boolean
  /** false: empty fields are sent too. */
  filter?: boolean
  /** The shopper's location is sent with the fields. */
  isLocation?: boolean
}

export interface RequestOptions {
  /** Fields of the query (GET) or of the body. `location` is taken out and sent in the headers. */
  data?: string | object
  /** Further fields of the query, sent as they are. */
  params?: Record<string, unknown>
  header?: Record<string, string>
  /** Another server than the shop's. */
  baseURL?: string
  withCredentials?: boolean
  custom?: RequestFlags
}

export interface UploadOptions extends RequestOptions {
  filePath: string
  name: string
  formData?: Record<string, unknown>
}

/** A call that got no usable response: the network failed, or the server took too long. */
export interface TransportFailure { errMsg: string }

/** For a load that failed elsewhere than at the shop's server: it is worth another try. */
export const noResponse: TransportFailure = { errMsg: 'request:fail no response' }

/** Whether an operation failed without a response: it may or may not have happened. */
export function isLost(failure: unknown): failure is TransportFailure {
  return typeof failure === 'object' && !!failure && 'errMsg' in failure && !('code' in failure)
}
