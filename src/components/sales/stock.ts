import type { FlashSaleGoods } from '@/common/api/activities'

type Stock = Pick<FlashSaleGoods, 'stock' | 'buyStock'>

/** More may have been sold than there were. */
export const isSoldOut = ({ stock, buyStock }: Stock) => Number(buyStock || 0) >= Number(stock)

/** What is left of an offer, in whole per cent. The last pieces count as one. */
export function percentLeft(goods: Stock) {
  const left = (1 - Number(goods.buyStock || 0) / Number(goods.stock)) * 100
  return isSoldOut(goods) ? 0 : Math.min(100, Math.max(1, Math.round(left) || 0))
}
