import type { Amount } from '@/common/utils/money'
import type { ChartSeries } from '@/components/area-chart/geometry'
import { recordsOf } from '@/common/utils/records'

/** A list of the server as a chart, in the server's order. */
type PointOf<Row> = (row: Row) => [label: string | undefined, value: Amount]

export function seriesOf<Row extends object>(name: string, list: Row[] | undefined, pointOf: PointOf<Row>): ChartSeries {
  const points = recordsOf(list).map(pointOf)
  return { categories: points.map(([label]) => label ?? ''), series: [{ name, data: points.map(([, value]) => value) }] }
}
