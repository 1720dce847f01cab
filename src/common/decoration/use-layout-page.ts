import type { CSSProperties } from 'vue'
import type { AdvertisingSetting } from './advertising'
import type { LayoutItem, LayoutPage } from '@/common/api/layout'
import type { ShareRecord } from '@/common/share'
import { computed, ref, shallowReactive, shallowRef } from 'vue'
import { tabbarTitles } from '@/common/constants'
import { usePageTitle } from '@/common/hooks/use-page-title'
import { $t } from '@/common/messages'
import { mpShare as sharedNow } from '@/common/share'
import { deviceItem } from '@/common/storage'
import { formatDate } from '@/common/utils/date'
import { dropNulls } from '@/common/utils/json'
import { $fullLink } from '@/common/utils/tools'
import { dueAdvertising } from './advertising'
import { barColour, barTextColour } from './bar-colour'
import { normalizeComponentOption } from './normalize-option'
import { toRpx } from './to-rpx'
import { useBarColour } from './use-bar-colour'

/** One block to draw. */
export interface LayoutBlockEntry {
  /** New with every parse, so that a refreshed page starts its blocks anew. */
  key: string
  /** The block's name; the table of blocks knows its component. */
  components: string
  option: LayoutItem
}

/** Keeps a page without a name from showing the name of the one before. */
const noTitle = '\u200E'

/**
 * A server-described page, parsed for the screen that draws it. A title in the link that opened it overrides its own name.
 * A `plain` page is drawn as the merchants' editor shows it: options as they are stored, its colour above any banner's picture,
 * and no advertisement.
 */
export function useLayoutPage(titleOfLink?: string, { plain = false } = {}) {
  const layoutPageTitle = ref('')
  const componentsList = shallowReactive<LayoutBlockEntry[]>([])
  const popupComponentsList = shallowRef<LayoutBlockEntry[]>([])
  const pageOption = shallowRef<Partial<LayoutItem>>({})
  const customBackground = ref({ url: '', height: 0 })
  const advertisingSetting = shallowRef<AdvertisingSetting>({ openAd: false })
  const mpShare = shallowRef<ShareRecord>({})
  const isDefaultShare = ref(true)

  usePageTitle(() => {
    const title = titleOfLink ?? layoutPageTitle.value
    return tabbarTitles.includes(title) ? $t(`tabbar.${title}`) : title || undefined
  })
  useBarColour(() => {
    const { headerColor, headerTextColor } = pageOption.value
    const backgroundColor = headerColor && barColour(headerColor)
    return backgroundColor && { backgroundColor, frontColor: barTextColour(headerTextColor, backgroundColor) }
  })

  const pageStyle = computed<CSSProperties>(() => {
    const { styleType, paddingTop, paddingX, paddingBottom, type, backgroundColor, backgroundUrl } = pageOption.value
    const custom = customBackground.value
    const style: CSSProperties = styleType === '1' || (plain && styleType === 1)
      ? { padding: [paddingTop, paddingX, paddingBottom, paddingX].map(toRpx).join(' ') }
      : {}
    const picture = custom.url || (type === '2' && backgroundUrl)
    if (picture && !(plain && type === '1')) {
      return {
        ...style,
        backgroundImage: `url("${$fullLink(picture)}")`,
        backgroundRepeat: 'no-repeat',
        backgroundSize: custom.url ? `100% ${custom.height}px` : '100%',
        transition: custom.url ? 'background 0.6s ease-in-out' : undefined,
      }
    }
    return type === '1' ? { ...style, backgroundColor } : style
  })

  function advertise(setting: AdvertisingSetting, pageId: LayoutPage['pageId']) {
    const shown = deviceItem<AdvertisingSetting>(`advertisingSetting-${pageId}`)
    const due = setting.openAd ? dueAdvertising(setting, shown.get(), formatDate(Date.now(), 'yyyy-mm-dd')) : undefined
    if (due) {
      advertisingSetting.value = due
      shown.set(due)
    }
  }

  /**
   * Takes a page in. With `inPlace` the blocks on screen stay until the new ones are there; `appParams` go into the
   * links that share the page. Throws when the page's layout cannot be read.
   */
  function setPageOption(page?: LayoutPage, inPlace = false, appParams: ShareRecord['appParams'] = {}) {
    popupComponentsList.value = []
    const layout = page?.text?.pageLayout || page?.pageLayout
    if (layout || !plain)
      layoutPageTitle.value = page?.pageName || noTitle
    if (!page || !layout)
      return
    if (!inPlace)
      componentsList.length = 0

    const items: (LayoutItem | null)[] = dropNulls(JSON.parse(layout)) ?? []
    const now = Date.now()
    const blocks: LayoutBlockEntry[] = []
    items.forEach((item, index) => {
      if (item?.componentsName === 'page') {
        pageOption.value = item
      }
      else if (item?.componentsName === 'share') {
        if (item.type === '1') {
          isDefaultShare.value = false
          mpShare.value = { title: item.title, appDesc: item.desc, path: '', imageUrl: item.imgUrl, appParams }
          sharedNow.value = mpShare.value
        }
      }
      else if (item?.componentsName === 'popAdvertising' && !plain) {
        advertise(item as AdvertisingSetting, page.pageId)
      }
      else if (item?.componentsName && !item._componentsHidden) {
        const components = item.componentsName
        blocks.push({ key: `${index}-${components}-${now}`, components, option: plain ? item : normalizeComponentOption(components, item) })
      }
    })
    componentsList.splice(0, componentsList.length, ...blocks)
    popupComponentsList.value = blocks.filter(block => block.components === 'popup')
  }

  return {
    layoutPageTitle,
    componentsList,
    popupComponentsList,
    pageStyle,
    advertisingSetting,
    /** It has been seen: it doesn't come back with the next refresh. */
    closeAdvertising: () => void (advertisingSetting.value = { openAd: false }),
    mpShare,
    isDefaultShare,
    setPageBackgroundImage: (background: { url: string, height: number }) => void (customBackground.value = background),
    setPageOption,
  }
}
