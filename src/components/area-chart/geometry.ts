/** The data of one chart: a label for each point, and one series of values. */
export interface ChartSeries {
  categories: string[]
  series: { name: string, data: (number | string | null | undefined)[] }[]
}

/** What is no number lies on the zero line. */
export function valuesOf({ categories, series }: ChartSeries) {
  return categories.map((_, index) => Number(series[0]?.data[index])).map(value => Number.isFinite(value) ? value : 0)
}

/** The values of the y axis from the top down: round steps that take in every value, and 0. */
export function ticksOf(values: number[]) {
  const least = Math.min(0, ...values)
  const most = Math.max(0, ...values)
  const rough = (most - least || 4) / 4
  const power = 10 ** Math.floor(Math.log10(rough))
  const step = [1, 2, 5, 10].find(factor => factor * power >= rough)! * power
  const bottom = Math.floor(least / step)
  const top = Math.max(Math.ceil(most / step), bottom + 1)
  return Array.from({ length: top - bottom + 1 }, (_, index) => Number(((top - index) * step).toPrecision(12)))
}

/** How far below the chart's top a value lies, in percent. */
export const depthOf = (value: number, ticks: number[]) => (ticks[0] - value) / (ticks[0] - ticks[ticks.length - 1]) * 100

/** 120000 → 12万 */
export function tickLabel(value: number) {
  const [unit, name] = ([[1e8, '亿'], [1e4, '万']] as const).find(([unit]) => Math.abs(value) >= unit) ?? [1, '']
  return `${Number((value / unit).toPrecision(6))}${name}`
}

interface AreaLook { color: string, lineWidth: number, opacity: number }

/** The curve and its fill as SVG, one unit across for each point. Its handles are level, so it never overshoots a value. */
export function areaSvg(depths: number[], zeroDepth: number, { color, lineWidth, opacity }: AreaLook) {
  // A single point has no neighbour to draw a line to
  const [start, line] = depths.length === 1
    ? [0.25, `M0.25,${depths[0]}H0.75`]
    : [0.5, depths.map((y, x) => x ? `C${x},${depths[x - 1]} ${x},${y} ${x + 0.5},${y}` : `M0.5,${y}`).join('')]
  // A little room above and below, or half of a line at the edge is cut off
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 -2 ${depths.length} 104" preserveAspectRatio="none">`
    + `<linearGradient id="fill" x2="0" y2="1"><stop stop-color="${color}" stop-opacity="${opacity}"/><stop offset="1" stop-color="${color}" stop-opacity="0"/></linearGradient>`
    + `<path d="${line}V${zeroDepth}H${start}Z" fill="url(#fill)"/>`
    + `<path d="${line}" fill="none" stroke="${color}" stroke-width="${lineWidth}" vector-effect="non-scaling-stroke"/></svg>`
}
