import type { Product } from './products'
import { roundMoney } from './money'

/** "Spend so much, save so much" on the goods of one category branch. */
interface Promotion { name: string, from: number, off: number, categories: string[] }

export const promotions: Promotion[] = [
  { name: '满99减15', from: 99, off: 15, categories: ['101', '102', '103'] },
  { name: '满399减60', from: 399, off: 60, categories: ['401', '402', '403'] },
  { name: '满158减20', from: 158, off: 20, categories: ['601', '602'] },
]

/** An activity of its own shuts a goods out of the others. */
export function promotionOf(product: Product) {
  return product.flash || product.groupBuy ? undefined : promotions.find(({ categories }) => categories.includes(product.category))
}

/** What the lines of an order save together. Each promotion counts once. */
export function reductionOf(lines: { product: Product, amount: number }[]) {
  const saved = promotions.map((promotion) => {
    const amount = lines.filter(({ product }) => promotionOf(product) === promotion).reduce((sum, line) => sum + line.amount, 0)
    return roundMoney(amount) >= promotion.from ? promotion.off : 0
  })
  return saved.reduce((sum, off) => sum + off, 0)
}
