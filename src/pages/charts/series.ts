import type { Amount } from '@/common/utils/money'
import type { ChartSeries } from '@/components/area-chart/geometry'
import { recordsOf } from '@/common/utils/records'

type PointOf<Row> = (row: Row) => [label: string | undefined, value: Amount]

/** A list of the server as a chart, in the server's order. */
export function seriesOf<Row extends object>(name: string, list: Row[] | undefined, pointOf: PointOf<Row>): ChartSeries {
  const points = recordsOf(list).map(pointOf)
  return { categories: points.map(([label]) => label ?? ''), series: [{ name, data: points.map(([, value]) => value) }] }
}
