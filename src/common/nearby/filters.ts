import { clockText, minutesPerDay } from '@/common/utils/clock'
import { isCode } from '@/common/utils/code'

export type Range = [low: number, high: number]

/** The sort orders of a store list, with the keys of their names. */
export const sorts = [
  { id: 1, name: 'nearby.智能排序', params: { orderByType: 1 } },
  { id: 2, name: 'nearby.距离优先', params: { orderByType: 4, orderByCollation: 1 } },
  { id: 3, name: 'nearby.好评优先', params: { orderByType: 3, orderByCollation: 2 } },
  { id: 4, name: 'nearby.销量优先', params: { orderByType: 2, orderByCollation: 2 } },
  { id: 5, name: 'nearby.低价优先', params: { orderByType: 5, orderByCollation: 1 } },
  { id: 6, name: 'nearby.高价优先', params: { orderByType: 5, orderByCollation: 2 } },
]

export type StoreSort = typeof sorts[number]

export const allCategories = -1
export const highestPrice = 200

/** The end of the day reads "23:59". */
export const windowTexts = (minutes: Range) => minutes.map(minute => clockText(Math.min(minute, minutesPerDay - 1)))

/** Empty for the whole day, and for no time at all. */
export function windowText(minutes: Range) {
  const [begin, end] = windowTexts(minutes)
  return begin === end || (begin === '00:00' && end === '23:59') ? '' : `${begin}~${end}`
}

/** Empty when the range leaves no price out. */
export function priceRangeText([low, high]: Range, { unit, below, above }: { unit: string, below: string, above: string }) {
  if ([low, high].every(price => price === 0 || price === highestPrice))
    return ''
  if (low === 0)
    return unit + high + below
  return high === highestPrice ? unit + low + above : `${unit}${low}-${unit}${high}`
}

/** What the server is asked for. Of the opening window it takes the hours alone. */
export function filterParams({ categoryId, sort, hours }: { categoryId: string | number, sort: StoreSort, hours?: Range }) {
  const [beginTime, endingTime] = hours ? windowTexts(hours).map(time => time.slice(0, 2)) : []
  return { industry: isCode(categoryId, allCategories) ? undefined : categoryId, ...sort.params, beginTime, endingTime }
}
