import type { GoodsListOption } from './options'
import { computed } from 'vue'
import { toRpx, useLayoutCompoments } from '@/common/decoration'
import { withoutEmpty } from '@/common/utils/query'

/** How many columns a layout has. Strips and carousels have none. */
const columnCounts: Record<number, number | undefined> = { 1: 1, 2: 1, 3: 2, 4: 2, 5: 3 }

/** The look of goods cards in each of their seven layouts. */
export function useGoodsLayout(option: () => GoodsListOption) {
  const { bodyClass } = useLayoutCompoments(option)
  const layout = computed(() => Math.min(Number(option().layoutType) || 1, 7))

  return {
    layout,
    columns: computed(() => columnCounts[layout.value] ?? 0),
    bodyClass,
    layoutStyle: computed(() => {
      const { goodsMargin, goodsRadiusTop, goodsRadiusBottom } = option()
      return withoutEmpty({
        marginBottom: layout.value < 6 ? toRpx(goodsMargin) : undefined,
        borderRadius: [goodsRadiusTop, goodsRadiusTop, goodsRadiusBottom, goodsRadiusBottom].map(toRpx).join(' '),
      })
    }),
  }
}
