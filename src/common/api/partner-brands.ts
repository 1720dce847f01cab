import type { PayMode, PayResponse } from './pay'
import { apiClient, apiPath } from '@/common/request'

export interface BrandProduct {
  productImage?: string
  productName?: string
  /** Its specification. */
  skuDist?: string
  convertUnitMoney?: number | string
  quantity?: number
  /** What its coupon's QR code holds. */
  qrdata?: string
  /** Pick-up or write-off code. */
  takeCode?: string
}

/** An order that was placed on a partner's page. */
export interface BrandOrder {
  orderNo: string
  status?: number
  createTime?: string
  /** The partner's module that made it. */
  moduleKey?: string
  /** 10: eaten in. Otherwise it is picked up. */
  model?: number
  phone?: string
  phoneNumber?: string
  name?: string
  storeName?: string
  convertUnitMoney?: number | string
  userCharge?: number | string
  /** What is due before any offer. */
  orderMoneyPay?: number | string
  productList?: BrandProduct[]
}

export type BrandPayMode = Pick<PayMode, 'id' | 'type' | 'name' | 'icon'>

export interface BrandPayModeList {
  /** 1: one mode out of both lists. 2: one of each, together. */
  payType?: number | string
  sysPayList?: BrandPayMode[]
  thirdPayList?: BrandPayMode[]
}

export interface BrandDeduction { strategy: string, deductMoney: number | string }

export interface BrandPayRequest {
  payId: number | string
  payPassword?: string
  fromType: string
  orderNo?: string
  deductionStrategy?: string
  /** Spelt so by the server. */
  mouduleKey?: string
}

/** The two operations that each of the partner's services has for its orders. */
function orderOperations(service: string, type?: string) {
  return {
    getOrderInfo: (orderNo?: string) => apiClient.get<Partial<BrandOrder> & { orderInfo?: BrandOrder } | null>(apiPath`customer/thirdparty/${service}/order/info`, { data: { orderNo, type } }),
    pay: (request: BrandPayRequest) => apiClient.post<unknown, PayResponse>(apiPath`customer/thirdparty/${service}/order/pay`, { data: { ...request, type } }),
  }
}

const operationsByKind = new Map([
  ['CATERING_BRAND_PAY', orderOperations('catering-brand')],
  ['CATERING_COUPON_PAY', orderOperations('catering-coupon')],
  ['CATERING_MOBILE_PAY', orderOperations('catering-mobile')],
  ['TRAIN_MOBILE_PAY', orderOperations('train')],
  ['HOTEL_MOBILE_PAY', orderOperations('hotel')],
  ['FILM_PAY', orderOperations('film')],
  ['PLANE_PAY', orderOperations('plane', 'BPT')],
])

/** The operations of a pay kind; none for a kind that is unknown. The order type "DL" is a flight, whatever its kind. */
export const brandOrderOperations = (kind = '', orderType?: string) => orderType === 'DL' ? orderOperations('plane', 'PPDF') : operationsByKind.get(kind)

/** Where the partner's page is. With a `code` it opens on that module. */
export const getBrandUrl = (query: { id?: string, code?: string }) =>
  apiClient.get<{ url?: string } | null>('customer/api/brand/commonUrl', { data: query, custom: { auth: false } })

export const getBrandPayModeList = () => apiClient.get<BrandPayModeList>('system/api/brand/paymode/list', { data: { fromType: 'app' }, custom: { isLoading: true } })

export const getBrandDeductionList = (payMoney?: number | string) =>
  apiClient.get<BrandDeduction[]>('/customer/thirdparty/coupon/jiaquan/order/getDeductionList', { data: { payMoney } })

export const getBrandUserInfos = (storeType: string) =>
  apiClient.get<{ brandPic?: string, brandName?: string }>('customer/thirdparty/coupon/brand/user/infos', { data: { storeType }, custom: { auth: false } })
