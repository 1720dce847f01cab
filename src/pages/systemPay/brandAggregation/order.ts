import type { BrandOrder } from '@/common/api/partner-brands'
import { parseDate } from '@/common/utils/date'

const states: Record<string, [title: string, hint: string]> = {
  0: ['待支付', '订单未完成支付'],
  1: ['待出餐', '支付成功，请到店核销'],
  2: ['已出餐', '支付成功，请到店核销'],
  3: ['已退款', '订单已退款'],
  4: ['部分退款', '订单已部分退款'],
  50: ['订单过期', '订单已过期，欢迎下次光临'],
  60: ['订单取消', '订单已取消，欢迎下次光临'],
  90: ['订单异常处理完成', '订单异常处理完成'],
  99: ['订单异常', '订单异常'],
}

const payLimitMs = 30 * 60_000

/** Modules whose stores call out a number. */
const pickupModules = ['PH', 'SBK', 'MCD', 'KFC', 'COT', 'NX']

export const hasStatus = (order: BrandOrder | undefined, status: number) => String(order?.status) === String(status)

export function stateOf({ status }: BrandOrder) {
  const [title, hint] = states[String(status)] ?? ['', '']
  return { title, hint }
}

/** How long an unpaid order can still be paid; 0 for any other. */
export function msLeftToPay(order: BrandOrder, now: number) {
  return hasStatus(order, 0) && order.createTime ? Math.max(0, parseDate(order.createTime).getTime() + payLimitMs - now) || 0 : 0
}

/** What the user shows in the store: a pick-up number, coupons, or nothing yet. */
export function proofOf(order: BrandOrder, kind?: string) {
  const products = order.productList ?? []
  const codes = products.map(({ takeCode }) => takeCode).filter(Boolean)
  if (pickupModules.includes(order.moduleKey ?? '') && codes.length)
    return { pickupNumber: codes.join(',') }
  const hasCoupons = products.some(({ qrdata, takeCode }) => qrdata || takeCode)
  return kind === 'CATERING_BRAND_PAY' && !hasStatus(order, 0) && hasCoupons ? { coupons: products } : {}
}
