import type { Order, OrderDeputy } from '@/common/api/orders'
import { isCode, isSet } from '@/common/utils/code'
import { selfPickup, orderStates as states } from './states'
import { hasRefund } from './texts'

/** What a buyer can do about an order, in the order of the buttons. */
export type OrderAction = 'cancel' | 'refund' | 'cancelRefund' | 'receiving' | 'use' | 'pay'

interface Place {
  /** Whether the shop has refunds switched on. */
  isRefund: boolean
  /** On the order's own page, not in a list. */
  isDetail?: boolean
}

type Status = Partial<Pick<Order, 'receivingStatus' | 'orderRefundStatus' | 'orderPayType'>>

export const canCancel = ({ receivingStatus }: Status) => isCode(receivingStatus, states.toPay)

/** A transfer under review and cash for the courier are on their way: nothing else is to be paid. */
export const canPay = (order: Status) => canCancel(order) && !['OFFLINE', 'CASH'].includes(order.orderPayType ?? '')

export const canAskRefund = ({ receivingStatus, orderRefundStatus }: Status) =>
  isCode(receivingStatus, states.toShip) && !isSet(orderRefundStatus)

export function orderActions(order: Status, { isRefund, isDetail = false }: Place): OrderAction[] {
  const { receivingStatus } = order
  const rules: [OrderAction, boolean][] = [
    ['cancel', canCancel(order)],
    ['refund', isRefund && (canAskRefund(order) || (isCode(receivingStatus, states.toUse) && isDetail))],
    ['cancelRefund', isCode(receivingStatus, states.refunding)],
    ['receiving', isCode(receivingStatus, states.toReceive)],
    ['use', isCode(receivingStatus, states.toUse) && !isDetail],
    ['pay', canPay(order)],
  ]
  return rules.filter(([, holds]) => holds).map(([action]) => action)
}

/** Being paid by bank transfer: only the shop can say when the money is there. */
export const waitsForReview = (order: Status) => canCancel(order) && order.orderPayType === 'OFFLINE'

type LineAction = 'refund' | 'review'

/** What a buyer can do about one goods line. */
export function lineActions(
  line: Pick<OrderDeputy, 'refundStatus' | 'status'>,
  receivingStatus: Order['receivingStatus'] | undefined,
  { isRefund, isDetail = false }: Place,
): LineAction[] {
  if (isCode(receivingStatus, states.toReceive) && isRefund && isDetail && !hasRefund(line))
    return ['refund']
  return isCode(receivingStatus, states.toReview) && isCode(line.status, 0) ? ['review'] : []
}

/** Before it is shipped, an order can be sent elsewhere, once. */
export const canChangeAddress = ({ receivingStatus, receivingType, updateAddressTime }: Order) =>
  isCode(receivingStatus, states.toShip) && !isCode(receivingType, selfPickup) && !updateAddressTime
