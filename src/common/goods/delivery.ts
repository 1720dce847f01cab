import type { Goods } from '@/common/api/goods'
import { isAmount } from '@/common/utils/money'

const codesOf = (deliveryMode?: string) => String(deliveryMode ?? '').split(',').map(code => code.trim()).filter(Boolean)

export const deliveryCodes = { express: '2', flash: '3', selfPickup: '5', local: '6' } as const

/** The way of delivery that a purchase starts with. */
export function preferredDelivery(deliveryMode?: string) {
  const codes = codesOf(deliveryMode)
  return [deliveryCodes.flash, deliveryCodes.local].find(code => codes.includes(code)) ?? codes[0] ?? deliveryCodes.express
}

/** Free delivery, whatever the buyer chooses later. */
export function isFreeDelivery({ deliveryMode, deliveryFeeUnified }: Partial<Goods>) {
  const [code, ...others] = codesOf(deliveryMode)
  return !!code && !others.length && code !== deliveryCodes.selfPickup && isAmount(deliveryFeeUnified) && Number(deliveryFeeUnified) === 0
}
