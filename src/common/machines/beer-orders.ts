import type { BeerPickupOrder } from '@/common/api/beer'
import type { Amount } from '@/common/utils/money'
import { codeOf } from '@/common/utils/code'
import { figure } from '@/common/utils/figures'
import { decimal, isAmount } from '@/common/utils/money'

/** The order that a beer machine's code names; nothing for any other code. */
export function scannedOrderId(text = '') {
  const isOfMachine = /https?:\/\/[\w.]/.test(text) && text.includes('pages/systemPay/beerDevice/orderPay')
  return (isOfMachine && /[?&]id=([^&]*)/.exec(text)?.[1].replace(/\/$/, '')) || undefined
}

/** What an account can give of a deduction. */
export const deductible = (discount: Amount, held: Amount) => isAmount(held) && decimal(held).lt(decimal(discount)) ? held : discount

export const pickupStates = { drawn: 4, toDraw: 6, cancelled: 7 }

const stateTexts: Record<number, string | undefined> = { 3: '已完成', 4: '已完成', 6: '待取酒', 7: '已取消' }

export const pickupStateText = ({ orderStatus }: BeerPickupOrder) => stateTexts[codeOf(orderStatus)] ?? '已过期'

export function beerText({ skuSpec, orderMoney }: Pick<BeerPickupOrder, 'skuSpec' | 'orderMoney'>) {
  return `提酒${skuSpec ? `${skuSpec}ml` : `${figure(orderMoney)}元`}`
}
