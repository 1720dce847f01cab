import type { ChatGoods, OrderLineRow } from '@/common/api/chat'
import { parseJson } from '@/common/utils/json'
import { missingAmount } from '@/common/utils/money'

// The store's own program reads these cards: their keys, and the order of them, stay as they are.

export function goodsCardText(unitEn: string, { id, type, price, coverImg, name }: ChatGoods) {
  return JSON.stringify({
    pId: id,
    pType: type ?? undefined,
    price: `${unitEn}${price ?? missingAmount}`,
    productImage: coverImg,
    productName: name,
    type: '1',
  })
}

export function orderCardText(unitEn: string, row: OrderLineRow) {
  const { commodityCount, commodityName, commoditySpecName, commodityUrl } = row
  return JSON.stringify({
    createTime: row.createTime,
    deputys: [{ commodityCount, commodityName, commoditySpecName, commodityUrl, deputyMoneyPay: row.deputyMoney }],
    orderId: row.id,
    orderMoneyPay: `${unitEn}${row.deputyMoneyPay ?? missingAmount}`,
    type: '2',
  })
}

interface Card {
  kind: 'goods' | 'order'
  id: string
  picture: string
  name: string
  /** With its currency sign. */
  amount: string
  count?: string
  createTime?: string
}

const text = (value: unknown) => typeof value === 'string' || typeof value === 'number' ? String(value) : ''

/** A received card, which anyone may have written. Nothing for one that is broken, or of an unknown kind. */
export function readCard(json: string | undefined, unitEn: string): Card | undefined {
  const card = parseJson<Record<string, any>>(json)
  if (card?.type === '1')
    return { kind: 'goods', id: text(card.pId), picture: text(card.productImage), name: text(card.productName), amount: text(card.price) }
  if (card?.type !== '2')
    return
  const line = card.deputys?.[0] ?? {}
  const amount = text(line.orderMoneyPay ?? card.orderMoneyPay)
  return {
    kind: 'order',
    id: text(card.orderId),
    picture: text(line.img || line.commodityUrl),
    name: text(line.commodityName),
    amount: /^[\d.]+$/.test(amount) ? `${unitEn}${amount}` : amount,
    count: text(line.commodityCount),
    createTime: text(card.createTime),
  }
}
