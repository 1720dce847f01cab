import type { Code } from '@/common/utils/code'
import { apiClient, apiPath } from '@/common/request'

/** What a coupon is worth, and when it counts. */
export interface CouponTerms {
  name: string
  /** 1 takes `amount` off; anything else leaves `discountScale` tenths. */
  type: Code
  amount?: number
  discountScale?: number
  /** The most that a discount takes off. */
  discountMoney?: number
  /** Least order amount. */
  minPoint?: number
  /** Set: for some goods only. */
  useType?: Code
  /** 1 from `useStartTime` to `useEndTime`, 2 for `enableDays` days after it was taken. */
  useTimeType?: Code
  useStartTime?: string
  useEndTime?: string
  enableDays?: number
}

/** A coupon that can be taken. */
export interface GoodsCoupon extends CouponTerms {
  id: string
  couponCode: string
  /** How many one user may take; 0 or absent: not to be had here. */
  perLimit?: number
  ownCount?: number
  /** 1 of the platform, otherwise of the store. */
  platformType?: Code
  endTime?: string
}

const guests = { auth: false }

export function getGoodsCoupons(goodsId: string | number) {
  return apiClient.get<GoodsCoupon[]>(apiPath`customer/api/activity/coupon/queryProduct/${goodsId}`, { custom: guests })
}

/** A guest is shown the login page. */
export function receiveCoupon(couponCode: string) {
  return apiClient.post(apiPath`customer/api/activity/coupon/receive/${couponCode}`, { custom: { goLogin: true } })
}

/** A coupon that the user holds. */
export interface Coupon {
  id: string
  couponName: string
  /** 1 takes `money` off, 2 leaves `discountScale` tenths; for any other `discountScale` is a percentage. */
  couponType: Code
  money?: number
  discountScale?: number
  discountMoney?: number
  minPoint?: number
  useType?: Code
  startTime?: string
  endTime?: string
  /** 0 usable, 1 used, 2 expired. */
  useStatus?: Code
}

/** The coupons of one issuer: the platform (`type` 1), or a store. */
interface CouponGroup { id: string, type: Code, logo?: string, name?: string, coupons?: Coupon[] | null }

export const getMyCouponList = (data: { useStatus?: number }) => apiClient.get<CouponGroup[] | null>('customer/api/activity/coupon/list', { data })
