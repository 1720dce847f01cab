import type { CSSProperties, MaybeRefOrGetter } from 'vue'
import type { LayoutLink } from '@/common/api/layout'
import { computed, toValue } from 'vue'
import { $layoutGoTo } from '@/common/navigation/layout-link'
import { withoutEmpty } from '@/common/utils/query'
import { useLayoutPageContext } from './context'
import { showPagePopup } from './popups'
import { toRpx } from './to-rpx'

/** The options that most blocks share. Sizes are those of the page editor. */
export interface BlockStyleOptions {
  /** 1 a soft shadow, 2 a thin border. */
  styleType?: number | string
  backgroundColor?: string | null
  bodyBackgroundColor?: string
  paddingTop?: number | string
  paddingBottom?: number | string
  paddingX?: number | string
  radiusTop?: number | string
  radiusBottom?: number | string
}

const bodyClasses: Record<string, string | undefined> = { 1: 'shadow', 2: 'border-dc' }

/** The frame of a block, and the way its links go: `useLayoutCompoments(() => props.option)`. */
export function useLayoutCompoments(option: MaybeRefOrGetter<BlockStyleOptions | undefined>) {
  const context = useLayoutPageContext()
  const options = computed(() => toValue(option) ?? {})

  // A phone sends an empty value to its view again whenever the block is drawn anew
  const viewStyle = computed<CSSProperties>(() => {
    const { paddingTop, paddingX, paddingBottom, backgroundColor } = options.value
    return withoutEmpty({
      padding: [paddingTop, paddingX, paddingBottom, paddingX].map(toRpx).join(' '),
      backgroundColor: backgroundColor || undefined,
    })
  })

  const bodyBoxStyle = computed<CSSProperties>(() => {
    const { radiusTop, radiusBottom, bodyBackgroundColor } = options.value
    return withoutEmpty({
      borderRadius: [radiusTop, radiusTop, radiusBottom, radiusBottom].map(toRpx).join(' '),
      backgroundColor: bodyBackgroundColor,
    })
  })

  function jumpLink(link?: LayoutLink | null, pageTitle?: string) {
    if (link?.isPopup)
      showPagePopup({ key: link.linkUrl, pageId: context?.layoutPageId })
    else
      $layoutGoTo(link, pageTitle, { foreign: context?.contextId === 'store' })
  }

  return {
    /** Style of the block's outer box. */
    viewStyle,
    /** Class and style of the box inside it: its frame, its corners and its colour. */
    bodyClass: computed(() => bodyClasses[options.value.styleType ?? ''] ?? ''),
    bodyBoxStyle,
    jumpLink,
  }
}
