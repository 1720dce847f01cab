import type { PayMode, PayResponse } from './pay'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import { apiClient } from '@/common/request'

/** Strategy codes of the cellar, the wine coupons that can be used, and those that can be given away. */
export const jiujiao = 'jiujiao'
export const jiuquan = 'jiuquan'
export const giftableCoupons = 'jiuquan2'

export const getWineCellarStatistics = () => apiClient.getSummary<{ addMoney: Amount, outMoney: Amount }>('customer/api/account/statisticsJiujiao')

/** What is deducted from a draw: 0 nothing, 1 cellar money, 2 wine coupons. */
export type DeductionKind = 0 | 1 | 2

/** A draw at a machine, priced for one kind of deduction. */
export interface BeerPayInfo {
  orderMoney?: Amount
  discountMoney?: Amount
  payMoney?: Amount
  skuPic?: string | null
  /** Volume in ml. */
  skuSpec?: number | string | null
  /** The account that the server proposes for the deduction. */
  discountStrategy?: string | null
}

export const getBeerPayInfo = (data: { orderId?: string, type: DeductionKind }) => apiClient.post<BeerPayInfo | null>('drink/beerOrder/payInfo', { data })

/** The lists of the machines name a mode's channel in `payType`. */
export type MachinePayMode = PayMode & { payType?: string }

export function getBeerPayModeList() {
  return apiClient.get<MachinePayMode[] | null>('system/api/paymode/beer/payList', {
    data: { fromType: 'app', payType: 'FAST,SYS' },
    custom: { isLoading: true, auth: false },
  })
}

type BeerPayment = { payword?: string, bindCardId?: string, discountStrategy?: string } | { verifyCode: string }

export function payBeerOrder(data: { orderId?: string, payId: number | string } & BeerPayment) {
  return apiClient.post<unknown, PayResponse>('drink/beerOrder/pay', { data })
}

/** Beer that was drawn at a machine, or bought for a later draw. */
export interface BeerPickupOrder {
  orderId: string
  /** 6 waits to be drawn, 3 and 4 done, 7 cancelled; any other has expired. */
  orderStatus?: Code | null
  skuPic?: string | null
  skuSpec?: number | string | null
  orderMoney?: Amount
  payMoney?: Amount
  discountMoney?: Amount
  /** The pickup code of an order for a later draw. */
  verifyCode?: string | null
  createTime?: string | null
  useTime?: string | null
  /** The deadline for the draw; of a cancelled order, when it was cancelled. */
  expiredTime?: string | null
  payName?: string | null
  payTime?: string | null
}

export const getBeerOrderList = (data: PageQuery & { orderStatus?: number }) => apiClient.getPage<BeerPickupOrder>('drink/beerOrder/list', { data })

export const getBeerOrderDetail = (id?: string) => apiClient.get<BeerPickupOrder | null>('drink/beerOrder/detail', { data: { id } })

export interface BeerGift {
  id: number
  paycode: string
  /** 0 waits to be claimed, 1 claimed; any other has expired. */
  status?: Code | null
  cost?: Amount
  createTime?: string | null
  claimUserName?: string | null
  /** When it was claimed. */
  updateTime?: string | null
  expiredTime?: string | null
}

export const getBeerGiveStatistics = () =>
  apiClient.getSummary<{ waitMoney: Amount, alreadyMoney: Amount, waitNumber: Amount }>('drink/api/beer/give/statistics')

export const getBeerGiveList = (data: PageQuery) => apiClient.getPage<BeerGift>('drink/api/beer/give/list', { data })

/** Returns the gift. With `shareUrl`, the path of its uploaded poster, it records that on the gift. */
export const getBeerGiftShare = (data: { paycode: string, shareUrl?: string }) => apiClient.post<BeerGift | null>('drink/api/beer/give/share', { data })

export interface LiquorCard {
  id: number
  orderId?: string | null
  /** 0 waits to be deposited; any other is in the cellar. */
  liquorCardStatus?: Code | null
  commodityName?: string | null
  deputyMoneyPay?: Amount
  createTime?: string | null
  /** When it was deposited. */
  updateTime?: string | null
}

export const getLiquorCardList = (data: PageQuery & { status?: number }) => apiClient.getPage<LiquorCard>('order/api/liquor/card/list', { data })

export const getLiquorCardStatistics = () => apiClient.getSummary<{ waitMoney: Amount, alreadyMoney: Amount }>('order/api/liquor/card/statistics')

/** Cannot be undone. The server takes it by GET alone: it is never to be repeated or cached. */
export const depositLiquorCard = (id: number) => apiClient.get('order/api/liquor/card/deposit', { data: { id }, header: { 'Cache-Control': 'no-store' } })

/** A deposited card on its way to being free. */
export interface FreeOrderQueueEntry {
  orderId: string
  /** 0 queuing; any other completed. */
  lineUpStatus?: Code | null
  /** What is to be freed, and what has been so far. */
  payMoney?: Amount
  lineUpMoney?: Amount
  /** From 0 to 1. */
  progress?: Amount
  ranking?: number | null
  skuName?: string | null
  createTime?: string | null
  updateTime?: string | null
}

interface FreeOrderLogEntry { id: number, userName?: string | null, updateTime?: string | null, lineupOutMoney?: Amount }

export const getBeerQueueLog = () => apiClient.get<FreeOrderLogEntry[] | null>('drink/api/line/up/log')

export const getBeerQueueList = (data: PageQuery & { status?: number }) => apiClient.getPage<FreeOrderQueueEntry>('drink/api/line/up/list', { data })

export interface PromotedMember { id: number, userPhoto?: string | null, userNickname?: string | null, userName?: string | null }

/** `userLevel`: 5 machine owners, 4 service stations. */
export const getPromotionTeamList = (data: PageQuery & { userLevel?: number }) =>
  apiClient.getPage<PromotedMember>('customer/api/device/promotion/subscriber/list', { data })

/** Despite their names, `servicebeerNum` counts the machine owners and `subscribeerNum` the service stations. */
export const getPromotionStatistics = () =>
  apiClient.getSummary<{ subscribeerNum: Amount, servicebeerNum: Amount }>('customer/api/device/promotion/subscriber/statistics')
