import type { CouponTerms } from './coupons'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import { apiClient } from '@/common/request'

export interface CouponShareCode { couponId: string, shareUrl: string, couponShareCode: string }

/** The coupon that was chosen for sharing, and its one code with its link; with several codes, its id instead. */
export interface CouponShareRow extends Partial<CouponShareCode> { couponName?: string }

export interface ShareGoods extends CouponShareRow { id: string | number, name: string, coverImg?: string, price?: Amount }

export interface ShareableCoupon extends CouponTerms {
  id: string
  /** 2: a discount, which `discountMoney` may cap. */
  couponType?: Code
  /** Set: it cannot be chosen. */
  useStatus?: Code
  categoryIds?: string
  subareaIds?: string
  /** The codes that were made of it before. */
  list?: CouponShareCode[]
}

export interface CouponShareRecord {
  id: string | number
  /** 0 shared, 1 used. */
  status?: Code
  couponName?: string
  couponShareCode?: string
  shareUrl?: string
  shareTime?: string
  receiveNickName?: string
  receiveUserName?: string
  /** When it was used. */
  receiveTime?: string
}

export const searchShareGoods = (data: { proName: string }) => apiClient.get<ShareGoods[]>('customer/api/activity/coupon/share/proList', { data })

export const getShareCouponList = (data: { type?: string, proId?: string }) =>
  apiClient.get<ShareableCoupon[]>('customer/api/activity/coupon/share/list', { data })

/** Both URLs are templates, with a comma in the code's place. */
export const generateCouponShareCode = (data: { shareUrl: string, pcShareUrl: string, couponId: string }) =>
  apiClient.get<CouponShareCode[]>('customer/api/activity/coupon/share/generateCode', { data })

export const getCouponShareRecordList = (data: PageQuery & { status?: number, couponShareCode?: string, couponId?: string }) =>
  apiClient.getPage<CouponShareRecord>('customer/api/activity/coupon/share/records', { data })
