import type { ActivitySkuInfo } from '@/common/api/activities'
import type { GoodsSku } from '@/common/api/goods'
import { isCode } from '@/common/utils/code'
import { parseDate } from '@/common/utils/date'
import { splitTimeLeft } from '@/common/utils/time-left'

export const activityTypes = { flashSale: 1, groupBuy: 2 } as const

/** How the goods of a group buy are bought. */
export type BuyingWay = 'inGroup' | 'alone'

/** The specification at the price and with the stock that its activity gives it. */
export function underActivity(sku: GoodsSku, activity?: ActivitySkuInfo, way: BuyingWay = 'inGroup'): GoodsSku {
  if (activity && isCode(activity.type, activityTypes.flashSale)) {
    return {
      ...sku,
      price: activity.flashSalePrice ?? sku.price,
      priceScribing: activity.flashSaleOldPrice ?? sku.priceScribing,
      stock: activity.flashSaleStock ?? sku.stock,
    }
  }
  if (activity && isCode(activity.type, activityTypes.groupBuy)) {
    const usualPrice = activity.groupOldPrice ?? sku.price
    // A full group keeps nobody from buying alone
    return way === 'inGroup'
      ? { ...sku, price: activity.groupPrice ?? sku.price, priceScribing: usualPrice, stock: activity.groupStock ?? sku.stock }
      : { ...sku, price: usualPrice }
  }
  return sku
}

/** Another user's nickname: its ends, and a star between them. */
export function hiddenMiddleName(name?: string) {
  const characters = Array.from(name ?? '')
  if (characters.length < 2)
    return characters.join('')
  return `${characters[0]}*${characters.length > 2 ? characters[characters.length - 1] : ''}`
}

/** How long a group can still be joined, in hours, minutes and seconds: "26:05:00". */
export function groupTimeLeft(overTime: string | undefined, now: number) {
  const { days, hours, minutes, seconds } = splitTimeLeft(overTime ? parseDate(overTime).getTime() - now || 0 : 0)
  return [String(days * 24 + Number(hours)).padStart(2, '0'), minutes, seconds].join(':')
}
