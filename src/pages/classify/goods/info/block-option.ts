import type { LayoutItem } from '@/common/api/layout'
import type { BlockStyleOptions } from '@/common/decoration'

/** How the shop's owner set up a block of the goods' page. */
export type BlockOption = LayoutItem & BlockStyleOptions
