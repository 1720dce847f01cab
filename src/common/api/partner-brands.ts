import type { PayMode, PayResponse } from './pay'
import type { Code } from '@/common/utils/code'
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
  status?: Code
  createTime?: string
  /** The partner's module that made it. */
  moduleKey?: string
  /** 10: eaten in. Otherwise it is picked up. */
  model?: Code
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
  payType?: Code
  sysPayList?: BrandPayMode[]
  thirdPayList?: BrandPayMode[]
}

export interface BrandDeduction { strategy: string, deductMoney: number | string }

interface BrandPayRequest {
  payId: number | string
  payPassword?: string
  fromType: string
  orderNo?: string
  deductionStrategy?: string
  /** Spelt so by the server. */
  mouduleKey?: string
  type?: string
}

/** Each of the partner's services has two operations for its orders. Only flights have a `type`. */
function orderOperations(service: string) {
  return [
    (query: { orderNo?: string, type?: string }) =>
      apiClient.get<Partial<BrandOrder> & { orderInfo?: BrandOrder } | null>(apiPath`customer/thirdparty/${service}/order/info`, { data: query }),
    (request: BrandPayRequest) =>
      apiClient.post<unknown, PayResponse>(apiPath`customer/thirdparty/${service}/order/pay`, { data: request }),
  ] as const
}

const [getCateringBrandOrderInfo, payCateringBrandOrder] = orderOperations('catering-brand')
const [getCateringCouponOrderInfo, payCateringCouponOrder] = orderOperations('catering-coupon')
const [getCateringMobileOrderInfo, payCateringMobileOrder] = orderOperations('catering-mobile')
const [getTrainOrderInfo, payTrainOrder] = orderOperations('train')
const [getHotelOrderInfo, payHotelOrder] = orderOperations('hotel')
const [getFilmOrderInfo, payFilmOrder] = orderOperations('film')
const [getPlaneOrderInfo, payPlaneOrder] = orderOperations('plane')

const operationsByKind = {
  CATERING_BRAND_PAY: { getOrderInfo: getCateringBrandOrderInfo, pay: payCateringBrandOrder },
  CATERING_COUPON_PAY: { getOrderInfo: getCateringCouponOrderInfo, pay: payCateringCouponOrder },
  CATERING_MOBILE_PAY: { getOrderInfo: getCateringMobileOrderInfo, pay: payCateringMobileOrder },
  TRAIN_MOBILE_PAY: { getOrderInfo: getTrainOrderInfo, pay: payTrainOrder },
  HOTEL_MOBILE_PAY: { getOrderInfo: getHotelOrderInfo, pay: payHotelOrder },
  FILM_PAY: { getOrderInfo: getFilmOrderInfo, pay: payFilmOrder },
  PLANE_PAY: { getOrderInfo: getPlaneOrderInfo, pay: payPlaneOrder, type: 'BPT' },
}

type BrandPayKind = keyof typeof operationsByKind

const isPayKind = (kind: string): kind is BrandPayKind => Object.keys(operationsByKind).includes(kind)

/** The operations of a pay kind, and the `type` to send to both; none for an unknown kind. The order type "DL" is a flight, whatever its kind. */
export function brandOrderOperations(kind = '', orderType?: string): typeof operationsByKind.FILM_PAY & { type?: string } | undefined {
  if (orderType === 'DL')
    return { ...operationsByKind.PLANE_PAY, type: 'PPDF' }
  return isPayKind(kind) ? operationsByKind[kind] : undefined
}

/** Where the partner's page is. With a `code` it opens on that module. */
export const getBrandUrl = (query: { id?: string, code?: string }) =>
  apiClient.get<{ url?: string } | null>('customer/api/brand/commonUrl', { data: query, custom: { auth: false } })

export const getBrandPayModeList = () =>
  apiClient.get<BrandPayModeList>('system/api/brand/paymode/list', { data: { fromType: 'app' }, custom: { isLoading: true } })

export const getBrandDeductionList = (payMoney?: number | string) =>
  apiClient.get<BrandDeduction[]>('/customer/thirdparty/coupon/jiaquan/order/getDeductionList', { data: { payMoney } })

export const getBrandUserInfos = (storeType: string) =>
  apiClient.get<{ brandPic?: string, brandName?: string }>('customer/thirdparty/coupon/brand/user/infos', { data: { storeType }, custom: { auth: false } })
