import type { CSSProperties } from 'vue'
import type { GoodsListOption } from './options'
import { toRpx } from '@/common/decoration'
import { codeOf } from '@/common/utils/code'

/** The button of a goods card: a word, or a glyph of the icon font. */
export interface CardButton { text?: string, icon?: string, style: CSSProperties }

export function buttonOf(option: GoodsListOption): CardButton | undefined {
  switch (codeOf(option.buttonType)) {
    case 1: return option.buttonText
      ? {
          text: option.buttonText,
          style: { color: option.buttonTextColor, backgroundColor: option.buttonBackgroundColor, borderRadius: toRpx(option.buttonRadius) },
        }
      : undefined
    case 2: return {
      icon: 'icon-jia',
      style: { color: option.addIconColor, backgroundColor: option.addIconBackgroundType ? 'rgba(245,34,45,1)' : option.addIconBackgroundColor },
    }
    case 3: return { icon: 'icon-gouwuche2', style: { color: option.carIconColor, fontSize: '40rpx' } }
    case 4: return {
      icon: 'icon-gouwuche',
      style: {
        color: option.circularCarIconColor,
        backgroundColor: option.circularCarIconBackgroundType ? 'var(--color-primary)' : option.circularCarIconBackgroundColor,
      },
    }
  }
}
