import type { OrderFilter } from '@/common/api/orders'
import { orderStates as states } from './states'

/** The tabs of the order list, with what each of them asks for. The shop may give the second to fifth names of its own. */
export const orderTabs: { label: string, filter: OrderFilter }[] = [
  { label: 'common.全部', filter: { receivingType: 0 } },
  ...([
    ['order.待付款', states.toPay],
    ['order.待发货', states.toShip],
    ['order.待收货', states.toReceive],
    ['order.待评价', states.toReview],
    ['order.退款中', states.refunding],
    ['order.已完成', states.completed],
    ['order.已关闭', states.closed],
  ] as const).map(([label, receivingStatus]) => ({ label, filter: { receivingType: 0, receivingStatus } })),
]

/** Orders paid by bank transfer show no buttons among all orders and among the unpaid ones. */
export const showsActions = ({ orderPayType }: { orderPayType?: string }, tab: number) => orderPayType !== 'OFFLINE' || tab > 1
