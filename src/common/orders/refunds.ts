import type { Refund } from '@/common/api/refunds'
import { codeOf, isCode } from '@/common/utils/code'

/** `applyType` of a refund. */
export const refundTypes = { moneyOnly: 1, withReturn: 2 } as const

/** `refundSts`. The last two are steps of a return. */
export const refundStates = { withdrawn: 0, waiting: 1, agreed: 2, refused: 3, sentBack: 4, arrived: 5 } as const

/** `returnMoneySts`. */
export const moneyStates = { open: 0, refunded: 1, refused: 2 } as const

type RefundCodes = Pick<Refund, 'applyType' | 'refundSts' | 'returnMoneySts'>

interface Step {
  /** Names of texts in the table `order`. */
  headline?: string
  message?: string
  /** What else its page shows: the money that came back, where to send the goods, or the parcel that they went in. */
  block?: 'money' | 'address' | 'parcel'
}

const moneyOnly: Record<number, Step> = {
  [refundStates.withdrawn]: { headline: '退款关闭', message: '已撤销可以重新申请' },
  [refundStates.waiting]: { headline: '耐心等待商家处理', message: '已申请等待处理中' },
  [refundStates.agreed]: { headline: '退款成功', message: '商家已同意退款', block: 'money' },
  [refundStates.refused]: { headline: '商家拒绝', message: '商家已拒绝可重新申请' },
}

const withReturn: Record<number, Step> = {
  ...moneyOnly,
  [refundStates.agreed]: { headline: '商家已同意退款退货', message: '商家已同意请寄件', block: 'address' },
  [refundStates.refused]: { ...moneyOnly[refundStates.refused], block: 'parcel' },
  [refundStates.sentBack]: { headline: '待商家确认收货', message: '已退回商品待商家确认收货' },
}

/** Steps after the goods have come back, by `returnMoneySts`. */
const afterArrival: Record<number, Step> = {
  [moneyStates.open]: { headline: '商家已确认收货' },
  [moneyStates.refunded]: { headline: '退款退货成功', block: 'money' },
}

/** Where a refund stands. */
export function refundStep({ applyType, refundSts, returnMoneySts }: RefundCodes): Step {
  if (isCode(applyType, refundTypes.moneyOnly))
    return moneyOnly[codeOf(refundSts)] ?? {}
  if (isCode(refundSts, refundStates.arrived))
    return { headline: '商家拒绝', message: '商家已确认收货', ...afterArrival[codeOf(returnMoneySts)] }
  const { block, ...texts } = withReturn[codeOf(refundSts)] ?? {}
  return block && !isCode(returnMoneySts, moneyStates.refused) ? { ...texts, block } : texts
}

/** Keys of what a buyer should know until the money is back. */
export function refundTips({ applyType, returnMoneySts }: RefundCodes) {
  if (isCode(returnMoneySts, moneyStates.refunded))
    return []
  return [...isCode(applyType, refundTypes.withReturn) ? ['order.退款提示1'] : [], 'order.退款提示2', 'order.退款提示3', 'order.退款提示4']
}
