import type { BeerPickupOrder } from '@/common/api/beer'
import type { BeerDevice, DeviceGoods, DeviceOrder } from '@/common/api/machines'
import type { Check } from '@/common/utils/checks'
import type { Amount } from '@/common/utils/money'
import { figure } from '@/common/utils/figures'
import { parseJson } from '@/common/utils/json'
import { decimal, isAmount } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'

/** The order that a beer machine's code names; nothing for any other code. */
export function scannedOrderId(text = '') {
  const isOfMachine = /https?:\/\/[\w.]/.test(text) && text.includes('pages/systemPay/beerDevice/orderPay')
  return (isOfMachine && /[?&]id=([^&]*)/.exec(text)?.[1].replace(/\/$/, '')) || undefined
}

/** Cut, not rounded: an amount never grows by being typed. */
export const withTwoDecimals = (typed: string) => typed.replace(/^([^.]*\.\d{2})\d+$/, '$1')

export const pickupStates = { drawn: 4, toDraw: 6, cancelled: 7 }

const stateTexts: Record<number, string | undefined> = { 3: '已完成', 4: '已完成', 6: '待取酒', 7: '已取消' }

export const pickupStateText = ({ orderStatus }: BeerPickupOrder) => stateTexts[Number(orderStatus)] ?? '已过期'

export function beerText({ skuSpec, orderMoney }: Pick<BeerPickupOrder, 'skuSpec' | 'orderMoney'>) {
  return `提酒${skuSpec ? `${skuSpec}ml` : `${figure(orderMoney)}元`}`
}

/** What an account can give of a deduction. */
export const deductible = (discount: Amount, held: Amount) => isAmount(held) && decimal(held).lt(decimal(discount)) ? held : discount

/** 0.285 → 29 */
export const percentOf = (progress: Amount) => decimal(progress).times(100).round().toNumber()

/** The tab that a link asks for; the first when there is no such tab. */
export const tabAsked = (type: string | undefined, count: number) => /^\d$/.test(type ?? '') && Number(type) < count ? Number(type) : 0

export const goodsOf = ({ goods }: DeviceOrder) => recordsOf(parseJson<DeviceGoods[]>(goods))

/** Only what was paid with consumption vouchers earns points. */
export function pointsEarned({ payName, payMoney, orderCost }: DeviceOrder) {
  return payName === '消费券' ? decimal(payMoney).minus(decimal(orderCost)).toNumber() : undefined
}

export const hasPlace = ({ btsLat, btsLgt }: BeerDevice) => isAmount(btsLat) && isAmount(btsLgt)

/** "9:30:00" → "09:30". Nothing for what is no time of day. */
export function hourText(time?: string | null) {
  const [, hour, minute] = /^(\d{1,2}):(\d{2})/.exec(time ?? '') ?? []
  return hour ? `${hour.padStart(2, '0')}:${minute}` : ''
}

export function sharingChecks({ userPhone, scale }: { userPhone: string, scale: string }): Check[] {
  return [
    [userPhone, '请输入共享店主账号'],
    [scale, '请输入赠送比例'],
    [decimal(scale).gt(0) && decimal(scale).lte(100), '请设置正确的赠送比例'],
  ]
}
