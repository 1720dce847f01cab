import { toRpx } from '@/common/decoration'

const navigationBar = 44
const tabBar = 51

/** Where buttons stay on the screen: 0 and 1 at the top, 2 and 3 at the bottom, 1 and 3 at the right. */
export function cornerOf({ buttonPosition, positionX, positionY }: { buttonPosition?: unknown, positionX?: number, positionY?: unknown }, hasTabbar?: boolean) {
  const corner = Number(buttonPosition) || 0
  const distance = Number(positionY) || 0
  return {
    [corner % 2 ? 'right' : 'left']: toRpx(positionX),
    ...corner < 2
      ? { top: `${distance + navigationBar}px` }
      : { bottom: `${distance + (corner === 3 && hasTabbar ? tabBar : 0)}px` },
  }
}
