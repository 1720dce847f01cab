import type { OperationsReport, ReportField } from '@/common/api/statistics'
import type { Amount } from '@/common/utils/money'
import { timeText } from '@/common/utils/date'
import { figure } from '@/common/utils/figures'
import { recordsOf } from '@/common/utils/records'

interface ReportTable { caption?: string, columns: string[], rows: Amount[][] }

/** The report's tables, by the title of their card. */
export function reportTables(report: OperationsReport): Record<string, ReportTable[]> {
  const cells = (fields: ReportField[]) => fields.map(field => figure(report[field]))
  /** One figure under each heading. */
  const line = (fields: Record<string, ReportField>) => ({ columns: Object.keys(fields), rows: [cells(Object.values(fields))] })
  /** A named row for each kind. */
  const byKind = (columns: string[], kinds: Record<string, ReportField[]>) =>
    ({ columns: ['统计类型', ...columns], rows: Object.entries(kinds).map(([kind, fields]) => [kind, ...cells(fields)]) })

  return {
    数据概览: [
      byKind(['今日', '累计'], {
        营业额: ['oneMoney', 'payMoneyAll'],
        现金支付: ['threeMoney', 'threeMoneys'],
        消费券支付: ['fourMoney', 'fourMoneys'],
        销毁消费分: ['sixMoney', 'destroyXffMoney'],
      }),
      line({ 今日货款结算: 'sevenMoney', 今日下单人数: 'twoMoney' }),
      line({ 今日权益兑付: 'fiveMoney', 今日发放权益: 'dayGiveTokenNum' }),
    ],
    消费分统计: [
      line({ 消费分总额: 'xffMoneyAll' }),
      byKind(['消费分总额', '已补贴消费分'], {
        商家: ['storeXffMoneyAll', 'storehadSendXffMoneyAll'],
        用户: ['userXffMoneyAll', 'userhadSendXffMoneyAll'],
        代理: ['agentXffMoneyAll', 'agenthadSendXffMoneyAll'],
      }),
    ],
    消费券统计: [line({ 消费券总结余: 'eightMoney' })],
    权益统计: [
      line({ 权益总额: 'nineMoney', 资金池总额: 'poolMoney' }),
      line({ 冻结中权益总额: 'frozenTokenAll', 冻结中资金池总额: 'frozenPoolMoney' }),
      line({ 权益初始价格: 'initialUnitPrice', 权益单价: 'qyPrice', 权益实际单价: 'currentPrice' }),
      {
        caption: '权益历史单价',
        columns: ['统计时间', '权益单价'],
        rows: recordsOf(report.priceList).map(({ createTime, tokenPrice }) => [timeText(createTime, 'yyyy-mm-dd hh:MM'), tokenPrice]),
      },
    ],
  }
}
