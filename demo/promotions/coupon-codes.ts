import type { Coupon, OwnedCoupon } from '../catalogue/coupons'
import type { World } from '../world'
import { randomBytes } from 'node:crypto'
import { hoursFromNow } from '../catalogue/time'
import { defineState } from '../world'

/** A coupon that a shopper has turned into a code. It can be used once. */
interface IssuedCode {
  couponShareCode: string
  couponId: string
  shareUrl: string
  shareTime: string
  owned: OwnedCoupon
  /** Who entered it last. */
  receiver?: World
}

/** The codes of all visitors: each is made for somebody else to use. */
const issued = new Map<string, IssuedCode>()

export const issuedCode = (code: unknown) => issued.get(String(code).toUpperCase())

/** The codes that a shopper has made since the demo opened, the newest first. */
export const codesOf = defineState(() => [] as IssuedCode[])

/** `template` has a comma in the code's place. */
export function issueCode(world: World, coupon: Coupon, template: string) {
  const couponShareCode = randomBytes(8).toString('hex').toUpperCase()
  const code: IssuedCode = {
    couponShareCode,
    couponId: coupon.id,
    shareUrl: template.replace('couponShareCode=,', `couponShareCode=${couponShareCode}`),
    shareTime: hoursFromNow(0),
    owned: { id: `${coupon.id}${issued.size + 1000}`, coupon, from: hoursFromNow(0), until: hoursFromNow(30 * 24), byCode: true },
  }
  issued.set(couponShareCode, code)
  codesOf(world).unshift(code)
  return code
}
