import type { Order, PaidLine } from './orders'
import type { PageQuery, RequestOptions } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { apiClient, apiPath, cookieJar, imHttpBasePath } from '@/common/request'

export type ImId = string | number

export const contentTypes = { text: 1, audio: 4, image: 6, card: 100 }

export interface ChatMessage {
  mid: ImId
  /** Sender and receiver. */
  uid: ImId
  touid: ImId
  /** Milliseconds, or seconds when it has ten digits. */
  t: number
  /** This and the pictures are paths under `res_server`. */
  avatar?: string
  /** One of `contentTypes`. */
  ct: Code
  /** The text, or a card as JSON. */
  c?: string
  ic?: { url?: string, coverurl?: string }
}

/** A conversation, and the id of the other party. */
export interface Conversation { chatlinkid: string, otherId: string }

/** What the user has said and the server has not given back yet. */
export interface OutgoingMessage {
  /** Its key on the page: the server will name it by another. */
  mid: string
  chatlinkid: string
  touid: string
  /** The message that it was written below. Empty at the start of a conversation, absent while nothing is known of that. */
  after?: string
  ct: number
  c: string
  /**
   * "waiting" for a connection; "sent" over the present one; "lost" with a former one, or not; "failed" when it was refused or not found,
   * and the user decides. Earlier versions of the app have stored other states of what was sent.
   */
  state: 'waiting' | 'sent' | 'lost' | 'failed'
}

export interface ChatSession {
  id: ImId
  chatlinkid: ImId
  /** The other party. */
  bizid: ImId
  name: string
  avatar?: string
  notreadcount: number
  /** Time, content type and text of the last message. */
  sendtime?: string | number
  msgtype?: Code
  msgresume?: string
}

export interface ImConfig { session_cookie_name: string, res_server: string }

/** One line of an order; `id` is the order's. */
export type OrderLineRow = Pick<Order, 'id' | 'createTime'> & Partial<Omit<PaidLine, 'id'>>

export interface ChatGoods { id: string | number, type?: number, name?: string, coverImg?: string, price?: number }

const notLoggedIn = 1001

/** Asks the messaging server. When it misses its login, the stored cookies are loaded and it is asked once more. */
async function askIm<Result>(ask: (options: RequestOptions) => Promise<Result>) {
  const options = { baseURL: imHttpBasePath(), withCredentials: true }
  return ask(options).catch((failure) => {
    if (failure?.code !== notLoggedIn)
      throw failure
    cookieJar.init()
    return ask(options)
  })
}

export const getImConfig = () => askIm(options => apiClient.get<ImConfig>('mytio/config/viewmodel.tio_x', options))

export function getChatSessionList() {
  return askIm(options => apiClient.get<ChatSession[]>('mytio/chat/list.tio_x', { ...options, custom: { goLogin: true } }))
}

/** The picture comes back over the socket, as a message. */
export function uploadChatImage(filePath: string, formData: { chatlinkid: string }) {
  const custom = { isLoading: true, goLogin: true }
  return askIm(options => apiClient.upload('mytio/chat/img.tio_x', { ...options, filePath, name: 'uploadFile', formData, custom }))
}

export const getStorePhotos = (data: { ids: string }) => apiClient.get<{ nickName?: string }[]>('merchant/customer/store/get/photo/batch', { data })

export function getOrderDeputyList(data: PageQuery & { storeId?: string, deputyId?: string }) {
  return apiClient.getPage<OrderLineRow>('order/api/main/deputy/list', { data })
}

/** `imgUrls` is a comma list. */
export function getProductDetail(data: { id: string }) {
  return apiClient.get<ChatGoods & { description?: { imgUrls?: string } }>('product/customer/detail', { data, custom: { auth: false } })
}

const goodsOfUser = (source: number) => (data: PageQuery & { storeId?: string }) =>
  apiClient.getPage<ChatGoods>(apiPath`customer/api/product/list/${source}`, { data })

export const getFootprintGoods = goodsOfUser(1)
export const getCollectedGoods = goodsOfUser(2)
export const getCartGoods = goodsOfUser(3)
export const getPurchasedGoods = goodsOfUser(4)
