import type { GoodsItem } from '@/common/api/goods'
import { listFrom } from '@/common/goods'
import { codeOf, isCode } from '@/common/utils/code'
import { parseJson } from '@/common/utils/json'

/** What a small mark on a goods card says: `title` and `key` are keys of texts, `text` is the server's own. */
interface Badge { title?: string, key?: string, text?: string }

const deliveries: Record<number, string | undefined> = { 1: 'classify.闪送', 2: 'classify.配送' }

/** What a goods card says about limits, discounts and gifts. */
export function badgesOf({ activity, productType, distributionType, isFlash }: GoodsItem): Badge[] {
  if (!activity || codeOf(productType) > 2)
    return isCode(isFlash, 1) ? [{ key: 'classify.闪送' }] : []
  const badges: Badge[] = [
    { title: 'classify.限', text: activity.limit },
    { title: 'classify.折', text: activity.discount },
    { title: 'classify.抵', text: activity.deduction },
    { text: activity.flashSale },
    { title: 'classify.券', text: parseJson<{ name?: string }>(activity.coupon)?.name },
    { key: deliveries[codeOf(distributionType)] },
    ...listFrom<{ name?: string }>(activity.give).map(({ name }) => ({ text: name })),
  ]
  return badges.filter(({ key, text }) => key || text)
}
