import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { apiClient, apiPath, imHttpBasePath } from '@/common/request'

export interface UserInfo {
  userId: string
  nickname: string
  phone: string
  photo: string
  email?: string
  /** The user's own invite code. */
  salt?: string
  /** When the user registered. */
  time?: string
  /** A pay password is set. */
  isPayword?: Code
  isPhone?: boolean
  /** The number 2: the user's identity is verified. */
  isAuth?: Code
  levelIcon?: string
  levelName?: string
  levelNumber?: number
  /** From 0 to 100. */
  creditScore?: number
  userSex?: string
  userBirthday?: string
  /** Dialling code. */
  countryArea?: string
  /** Phone of whoever invited the user. */
  parentPhone?: string
  chainLevelName?: string
  /** The area that the user is an agent for. */
  agentAddress?: string
  /** How the shop's partner knows the user. */
  cellPhone?: string
  agreeCode?: string
}

export interface WalletAccount {
  id: string | number
  /** Kind of the account: yue, jifen, … */
  strategy: string
  name: string
  money: number
  frozenMoney: number
  moneyAll: number
  isDefault: 'Y' | 'N'
}

export interface CountryArea { id: number, countryName: string, countryCode: string, countryArea: string, logo?: string }

interface OrderCounts {
  pendingOrderCount: number
  deliverOrderCount: number
  receivingOrderCount: number
  evaluateOrderCount: number
  refundOrderCount: number
}

export const getCustomerInfo = () => apiClient.post<never, UserInfo>('customer/api/info')

export const getCustomerAccounts = () => apiClient.get<WalletAccount[]>('customer/api/account')

export const getOrderCount = () => apiClient.get<never, OrderCounts>('order/api/main/count')

/** What a cash register scans to know the user. It is good for ten minutes. */
export const getMemberCode = () => apiClient.get<string>('customer/cash/register/foreign/getCode')

export const getNewStatus = () => apiClient.get<{ newUser?: unknown, newStore?: unknown }>('customer/api/newStatus')

/** 1 the system's messages, 2 those about parcels; with the time and title of the latest. */
export interface MessageGroup { type: number | string, unreadCount: number, createTime?: string, title?: string }

export const getMessageGroupCount = () => apiClient.get<MessageGroup[]>('customer/api/message/group/count')

/** A message to this shopper; `content` is HTML. */
export interface Message { title: string, content?: string, createTime: string }

export interface SystemMessage extends Message {
  id: string
  /** Falsy until it is read. */
  state?: Code
  /** The order that a logistics message is about. */
  params?: { storeLogo?: string, storeName?: string, orderMoney?: number, commodityName?: string, orderCode?: string }
}

export const getMessageList = (type: string, data: PageQuery) => apiClient.getPage<SystemMessage>(apiPath`customer/api/message/list/${type}`, { data })

export const readMessage = (type: string, messageId: string) => apiClient.post(apiPath`customer/api/message/read/${type}`, { data: { messageId } })

export const getMessageDetail = (id: string) => apiClient.get<Message>(apiPath`customer/api/message/detail/${id}`)

export const getPhonePrefixList = () => apiClient.get<CountryArea[]>('system/api/basics/phonePrefix', { custom: { auth: false } })

export function logoutIm() {
  return apiClient.post('mytio/logout.tio_x', {
    baseURL: imHttpBasePath(),
    withCredentials: true,
    custom: { auth: false, showMsg: false, ignoreExpiry: true },
  })
}
