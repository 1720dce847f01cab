import { stored } from './storage'

/** What a friend's link says about a coupon. */
interface CouponShareQuery { salt?: string, couponShareCode?: string }

/** The values of a field that a link may name twice; a browser hands them over joined by commas. */
export const distinctValues = (field = '') => [...new Set(String(field).split(',').filter(Boolean))]

/** Keeps the code that the user came with, for the next checkout. */
export function keepCouponShare({ salt, couponShareCode }: CouponShareQuery) {
  const [code] = distinctValues(couponShareCode)
  if (code)
    stored.couponShare.set({ salt, couponShareCode: code })
}
