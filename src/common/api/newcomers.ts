import type { GoodsCoupon } from './coupons'
import type { GoodsItem } from './goods'
import type { PageQuery } from '@/common/request'
import { apiClient, apiPath } from '@/common/request'

interface CouponGoods extends GoodsItem { stock?: number }

const guests = { auth: false }

/** The goods and the coupons of a zone for new users. */
export function getNewcomerGoods(data: { subareaId: string }) {
  return apiClient.get<{ product?: { rows?: GoodsItem[] }, coupons?: GoodsCoupon[] }>('customer/api/activity/new/product', { data, custom: guests })
}

/** The goods that a coupon can be used on. */
export function getCouponGoodsPage({ couponCode, ...data }: PageQuery & { couponCode: string }) {
  return apiClient.getPage<CouponGoods>(apiPath`customer/api/activity/coupon/product/page/${couponCode}`, { data, custom: guests })
}
