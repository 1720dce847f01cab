import type { GoodsCoupon } from '../../src/common/api/coupons'
import type { Plain } from '../../src/common/utils/code'
import type { World } from '../world'
import type { Product } from './products'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { zones } from './listing'
import { roundMoney } from './money'
import { dateTime, hoursFromNow } from './time'

export interface Coupon {
  id: string
  couponCode: string
  name: string
  /** 1 takes an amount off, 2 a share. */
  type: 1 | 2
  amount?: number
  /** In tenths: 8.5 leaves 85 %. */
  discountScale?: number
  /** The most that a share takes off. */
  discountMoney?: number
  minPoint: number
  /** How many one user may take. */
  perLimit: number
  /** Days of validity after it is taken; otherwise it runs with the calendar. */
  enableDays?: number
  /** The goods it is for; everything when nothing is said. */
  store?: string
  categories?: string[]
  zone?: string
}

export const coupons: Coupon[] = [
  { id: '501', couponCode: 'ALL10', name: '全场通用券', type: 1, amount: 10, minPoint: 99, perLimit: 2 },
  { id: '502', couponCode: 'FRESH15', name: '生鲜尝鲜券', type: 1, amount: 15, minPoint: 88, perLimit: 1, enableDays: 7, store: '1' },
  { id: '503', couponCode: 'HOME85', name: '家居焕新折扣券', type: 2, discountScale: 8.5, discountMoney: 80, minPoint: 199, perLimit: 1, store: '3' },
  { id: '504', couponCode: 'CARE20', name: '美护满减券', type: 1, amount: 20, minPoint: 129, perLimit: 3, enableDays: 15, store: '4' },
  { id: '505', couponCode: 'DIGI50', name: '数码专享券', type: 1, amount: 50, minPoint: 399, perLimit: 1, store: '5' },
  { id: '506', couponCode: 'WEAR9', name: '服饰九折券', type: 2, discountScale: 9, discountMoney: 50, minPoint: 0, perLimit: 1, enableDays: 30, categories: ['601', '602', '603'] },
  { id: '511', couponCode: 'NEW8', name: '新人见面礼', type: 1, amount: 8, minPoint: 0, perLimit: 1, enableDays: 7, zone: zones.newcomers },
  { id: '512', couponCode: 'NEW7', name: '新人首单七折', type: 2, discountScale: 7, discountMoney: 30, minPoint: 19, perLimit: 1, enableDays: 7, zone: zones.newcomers },
]

/** A coupon in someone's wallet. */
export interface OwnedCoupon { id: string, coupon: Coupon, from: string, until: string, usedAt?: string, /** It counts only with the code that a friend passed on. */ byCode?: boolean }

/** What the shopper was given before the demo opened, with the days since. Those still good are for large orders. */
const pastCoupons: [coupon: Omit<Coupon, 'couponCode' | 'perLimit'>, daysAgo: number, usedDaysAgo?: number][] = [
  [{ id: '581', name: '黄金会员大额券', type: 1, amount: 300, minPoint: 5000 }, 3],
  [{ id: '582', name: '全屋焕新九折券', type: 2, discountScale: 9, discountMoney: 500, minPoint: 2999, store: '3' }, 8],
  [{ id: '583', name: '生日礼券', type: 1, amount: 20, minPoint: 0 }, 25, 21],
  [{ id: '584', name: '周末生鲜券', type: 1, amount: 12, minPoint: 69, store: '1' }, 45],
]

export const walletOf = defineState((world): OwnedCoupon[] => isNewcomer(world)
  ? []
  : pastCoupons.map(([coupon, daysAgo, usedDaysAgo]) => ({
      id: `${coupon.id}0`,
      coupon: { ...coupon, couponCode: `GIFT${coupon.id}`, perLimit: 1 },
      from: hoursFromNow(-daysAgo * 24),
      until: hoursFromNow((30 - daysAgo) * 24),
      usedAt: usedDaysAgo ? hoursFromNow(-usedDaysAgo * 24) : undefined,
    })))

export function isFor({ store, categories, zone }: Coupon, product: Product) {
  return (!store || product.store === store) && (!categories || categories.includes(product.category)) && (!zone || product.zone === zone)
}

export function couponTerms({ type, amount, discountScale, minPoint }: Coupon) {
  return type === 2 ? `${discountScale}折` : minPoint ? `满${minPoint}减${amount}` : `立减${amount}`
}

export const couponsFor = (product: Product) => coupons.filter(coupon => isFor(coupon, product))

function season() {
  const now = new Date()
  return [dateTime(new Date(now.getFullYear(), now.getMonth(), 1)), dateTime(new Date(now.getFullYear(), now.getMonth() + 2, 1, 0, 0, -1))]
}

/** The coupon as a goods page shows it to this visitor. */
export function couponRecord(world: World, { store, categories, zone, ...coupon }: Coupon) {
  const [useStartTime, useEndTime] = season()
  return {
    ...coupon,
    ownCount: walletOf(world).filter(owned => owned.coupon.id === coupon.id).length,
    useType: store || categories || zone ? 1 : 0,
    useTimeType: coupon.enableDays ? 2 : 1,
    useStartTime,
    useEndTime,
    endTime: coupon.enableDays ? hoursFromNow(coupon.enableDays * 24) : useEndTime,
    platformType: store ? 2 : 1,
  } satisfies Plain<GoodsCoupon>
}

export function receiveCoupon(world: World, code: string) {
  const coupon = coupons.find(({ couponCode }) => couponCode === code)
  if (!coupon)
    throw new Refusal('优惠券不存在')
  const wallet = walletOf(world)
  if (wallet.filter(owned => owned.coupon === coupon).length >= coupon.perLimit)
    throw new Refusal('您已领取过该优惠券')
  const { endTime } = couponRecord(world, coupon)
  wallet.push({ id: `${coupon.id}${wallet.length + 1}`, coupon, from: hoursFromNow(0), until: endTime })
}

/** What the coupon takes off lines of this amount. */
export function couponValue({ type, amount = 0, discountScale = 10, discountMoney = Infinity, minPoint }: Coupon, total: number) {
  if (!total || total < minPoint)
    return 0
  return type === 1 ? Math.min(amount, total) : Math.min(discountMoney, roundMoney(total * (1 - discountScale / 10)))
}
