import type { GoodsItem } from '@/common/api/goods'

/** Goods that lists have shown lately. Their own page opens with what is known of them. */
const seen = new Map<string, GoodsItem>()
const most = 500

export function rememberGoods(rows?: GoodsItem[] | null) {
  for (const goods of rows ?? []) {
    seen.delete(String(goods.id))
    seen.set(String(goods.id), goods)
  }
  for (const id of [...seen.keys()].slice(0, Math.max(0, seen.size - most)))
    seen.delete(id)
}

export const seenGoods = (id?: string | number) => seen.get(String(id))
