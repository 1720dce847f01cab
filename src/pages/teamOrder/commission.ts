import type { TeamRewardLog } from '@/common/api/team-orders'
import type { Code } from '@/common/utils/code'
import { orderStates } from '@/common/orders'
import { codeOf, isCode } from '@/common/utils/code'

/** Keys of the labels, by state. */
export const commissionLabels = ['order.待分佣', 'order.已分佣', 'order.已取消']

export const commissionLabelOf = ({ state }: TeamRewardLog): string | undefined => commissionLabels[codeOf(state)]

/** In place of the dictionary's labels, which tell the buyer what is still to be done. */
export const statusLabels: Record<string, string | undefined> = { 0: 'order.待付款', 1: 'order.已付款', 3: 'order.已收货' }

export const paidLabel = (receivingStatus?: Code) => isCode(receivingStatus, orderStates.closed) ? 'order.amountPayable' : 'order.实付金额'
