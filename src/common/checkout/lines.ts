import type { OrderGroup, OrderLine, OrderPreview } from '@/common/api/checkout'
import { isCode } from '@/common/utils/code'
import { exceeds } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'
import { ways } from './delivery-modes'

/** The goods of a store, by whether they can be bought in the chosen way of delivery. */
interface SplitLines {
  buyable: OrderLine[]
  unavailable: OrderLine[]
  /** More pieces than flash delivery takes. */
  overLimit: OrderLine[]
}

const isOverLimit = ({ flashDeliveryLimit, commodityCount }: OrderLine) => exceeds(commodityCount, flashDeliveryLimit)

export function splitLines({ deputys }: OrderGroup, way: number): SplitLines {
  const lines = recordsOf(deputys)
  const reached = lines.filter(({ isFlash }) => Number(isFlash))
  const overLimit = way === ways.flash ? reached.filter(isOverLimit) : []
  return {
    buyable: reached.filter(line => !overLimit.includes(line)),
    unavailable: lines.filter(line => !reached.includes(line)),
    overLimit,
  }
}

/** Why a line cannot be bought this way. */
export const reasons: Record<number, string> = {
  [ways.flash]: 'classify.当前商品不支持闪送',
  [ways.local]: 'classify.当前商品不支持配送',
  [ways.express]: 'classify.当前商品不支持快递',
  [ways.selfPickup]: 'classify.当前商品不支持自提',
}

const linesOf = (preview?: OrderPreview) => (preview?.orderVos ?? []).flatMap(({ deputys }) => deputys ?? [])

/** What the goods of an order ask of their buyer. */
export function needsOf(preview?: OrderPreview) {
  const lines = linesOf(preview)
  return {
    /** A phone number to reach the buyer at. */
    contact: lines.some(({ type }) => isCode(type, 2)),
    /** Who recommended them, and the store that hands them out. */
    referrer: lines.some(({ productType }) => [4, 5].includes(Number(productType))),
    isLiquorCard: lines.some(({ productType }) => isCode(productType, 3)),
  }
}

/** Whether something of a group's order has to be sent somewhere. */
export function isShipped(preview?: OrderPreview) {
  const lines = linesOf(preview)
  return !lines.length || lines.some(({ type }) => isCode(type, 1))
}

/** Ids of all goods, for the ways to pay that depend on them. */
export const goodsIds = (preview?: OrderPreview) => linesOf(preview).map(({ commodityId }) => commodityId).join(',')
