import type { LayoutItem } from '@/common/api/layout'

const boxHeight = 32

/** How much of the screen's upper end the search bar covers, in pixels. */
export function searchBarHeight({ paddingTop, paddingBottom }: LayoutItem) {
  return (Number(paddingTop) || 0) + boxHeight + (Number(paddingBottom) || 0)
}
