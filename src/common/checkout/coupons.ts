import type { OrderCoupon, OrderGroup, PricedOrder } from '@/common/api/checkout'
import { discountFigure } from '@/common/messages'
import { isCode } from '@/common/utils/code'
import { decimal } from '@/common/utils/money'

export const checkedCoupon = (coupons?: OrderCoupon[]) => coupons?.find(({ check }) => check)

export const storeCoupons = (group: OrderGroup) => group.params?.coupon?.couponList ?? []

/** Ids as a request carries them, each once. Without any, the field is not sent. */
export const joinIds = (ids: unknown[]) => [...new Set(ids.filter(Boolean).map(String))].join(',') || undefined

/** The coupons that a priced order was made with: the platform's under "", the others under their store. */
export function chosenCoupons({ order, coupon }: PricedOrder): Record<string, OrderCoupon['id'] | undefined> {
  const stores = order.orderVos.map(group => [group.storeId, checkedCoupon(storeCoupons(group))?.id])
  return { '': checkedCoupon(coupon)?.id, ...Object.fromEntries(stores) }
}

/** One coupon, or none. */
export const check = (coupons: OrderCoupon[], chosen?: OrderCoupon) => coupons.map(coupon => ({ ...coupon, check: coupon.id === chosen?.id }))

/** The coupons from the greatest saving down, the first of them chosen. */
export function checkBest(coupons: OrderCoupon[]) {
  const sorted = [...coupons].sort((one, other) => decimal(other.money).minus(decimal(one.money)).toNumber())
  return check(sorted, sorted[0])
}

type Part = { text: string } | { amount: number } | { plain: string | number }

/** What a coupon promises, in pieces: keys of texts, amounts with their sign, and plain numbers. */
export function couponTerms({ couponType, minPoint, money, discountScale }: OrderCoupon, isPlatform: boolean): Part[] {
  const condition: Part[] = Number(minPoint) ? [{ text: 'public.满' }, { amount: Number(minPoint) }] : []
  if (isCode(couponType, 1))
    return [...condition, { text: 'classify.减' }, { amount: money }]
  if (isCode(couponType, 2))
    return [...condition, { text: 'public.打' }, { plain: discountFigure(discountScale) }, { text: 'public.折' }]
  const share: Part[] = [{ plain: `${discountScale ?? 0}%` }]
  if (isPlatform)
    return [...condition, { text: 'public.打' }, ...share]
  return condition.length ? [...condition, { text: 'classify.折扣' }, ...share] : share
}
