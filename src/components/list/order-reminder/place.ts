import { toRpx } from '@/common/decoration'

const navigationBar = 44

interface Position { componentPosition?: unknown, paddingTop?: unknown, paddingBottom?: unknown }

/** The corner of the screen: 1 and 2 at the top, 3 and 4 at the bottom, 2 and 4 at the right. The paddings are distances from its edges. */
export function placeOf({ componentPosition, paddingTop, paddingBottom }: Position) {
  const corner = Number(componentPosition)
  if (![1, 2, 3, 4].includes(corner))
    return {}
  return {
    ...corner < 3 ? { top: `${navigationBar + (Number(paddingTop) || 0)}px` } : { bottom: toRpx(Number(paddingTop)) },
    [corner % 2 ? 'left' : 'right']: toRpx(Number(paddingBottom)),
  }
}
