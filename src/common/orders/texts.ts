import type { Order, OrderDeputy } from '@/common/api/orders'
import type { DictItem } from '@/common/api/system'
import { codeOf, isCode, isSet } from '@/common/utils/code'
import { daysAfter, formatDate, parseDate } from '@/common/utils/date'
import { selfPickup, orderStates as states } from './states'

const headlines: Record<number, string> = {
  [states.toPay]: '等待买家付款',
  [states.toShip]: '买家已付款',
  [states.toReceive]: '卖家已发货',
  [states.toReview]: '交易成功',
  [states.completed]: '交易成功',
  [states.closed]: '交易关闭',
  [states.refunding]: '申请退款中',
  [states.paid]: '买家已付款',
}

type Status = Pick<Order, 'receivingStatus' | 'receivingType' | 'orderPayType'>

/** The headline of an order's own page: the name of a text in the table `order`. */
export function headlineOf({ receivingStatus, receivingType, orderPayType }: Status) {
  if (isCode(receivingStatus, states.toUse))
    return isCode(receivingType, selfPickup) ? 'buyerNotPickUp' : '待使用'
  if (isCode(receivingStatus, states.toPay) && orderPayType === 'OFFLINE')
    return '已付款待审核'
  if (isCode(receivingStatus, states.toPay) && orderPayType === 'CASH')
    return '等待商家确认'
  return headlines[codeOf(receivingStatus)] ?? ''
}

/** What a list says about an order: the shop's own word for its status, and a remark where that says too little. */
export function statusLabel({ receivingStatus, orderPayType }: Status, dictionary: DictItem[]) {
  const label = dictionary.find(({ dictValue }) => dictValue === String(receivingStatus))?.dictLabel ?? ''
  const isMarked = dictionary[codeOf(receivingStatus)]?.cssClass === '0'
  if (isCode(receivingStatus, states.toPay) && orderPayType === 'OFFLINE')
    return { remark: 'order.审核中', label, isMarked }
  if (isCode(receivingStatus, states.toPay) && orderPayType === 'CASH')
    return { remark: 'order.待确认', label: '', isMarked }
  return { remark: '', label, isMarked }
}

/** Whether a line has a refund. One that the store refused doesn't count: it can be asked for again. */
export const hasRefund = ({ refundStatus }: Pick<OrderDeputy, 'refundStatus'>) => isSet(refundStatus) && !isCode(refundStatus, 3)

/** How far the refund of a goods line is, in the shop's words; empty without one. */
export const refundLabel = (line: Pick<OrderDeputy, 'refundStatus'>, dictionary: DictItem[]) =>
  hasRefund(line) ? dictionary[codeOf(line.refundStatus)]?.dictLabel ?? '' : ''

/** When an order will be collected, in words for the next two days. Nothing when no time was agreed on. */
export function pickupTime(predictTime: string | undefined, now: Date) {
  if (!predictTime)
    return
  const time = parseDate(predictTime)
  const date = formatDate(time, 'yyyy-mm-dd')
  const isIn = (days: number) => date === formatDate(daysAfter(now, days), 'yyyy-mm-dd')
  return {
    day: isIn(0) ? 'nearby.今天' : isIn(1) ? 'nearby.明日' : date,
    weekday: `nearby.周${'日一二三四五六'[time.getDay()]}`,
    hour: formatDate(time, 'hh:MM'),
  }
}
