import type { QueueStatistics } from '@/common/api/statistics'
import { timeText } from '@/common/utils/date'
import { figure } from '@/common/utils/figures'
import { decimal } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'
import { seriesOf } from './series'

const dayText = (day?: string) => timeText(day, 'yyyy-mm-dd')

/** What the page of the queue shows. Of an empty queue nothing has been paid out: 0%. */
export function queueFigures({ countAll, userNum, lineupMoney, lineupOutMoney, dayList, beerOrderList, beerOrderListAll }: QueueStatistics) {
  const [queued, paidOut] = [decimal(lineupMoney), decimal(lineupOutMoney)]
  const percent = queued.eq(0) ? decimal(0) : paidOut.div(queued).times(100)
  return {
    counts: { 排队总单数: figure(countAll), 参与总人数: figure(userNum) },
    amounts: { 排队总金额: figure(lineupMoney), 排队已出占比: `${percent.toFixed(4)}%`, 已出总金额: figure(lineupOutMoney), 未出总金额: queued.minus(paidOut).toFixed() },
    participants: seriesOf('参与人数', dayList, ({ payTime, id }) => [dayText(payTime), id]),
    dailyOrders: seriesOf('每日出单', beerOrderList, ({ day, id }) => [dayText(day), id]),
    orderRows: recordsOf(beerOrderListAll).map(({ day, id }) => [dayText(day), id]),
  }
}
