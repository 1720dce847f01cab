import type { AppSkin } from './skins'
import type { TabbarItem, TabbarOption } from './tabbar'
import type { AppConfig, LayoutItem, LayoutPage } from '@/common/api/layout'
import type { SplashOption } from '@/common/utils/splash'
import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'
import { getConfigInit } from '@/common/api/layout'
import { deviceItem, stored } from '@/common/storage'
import { isCode } from '@/common/utils/code'
import { parseJson } from '@/common/utils/json'
import { recordsOf } from '@/common/utils/records'
import { noSkin, readable, rgbaToHex, skinByName, skinVariables } from './skins'
import { serverTabbar, storeTabbar } from './tabbar'

const storedSkin = deviceItem<AppSkin>('app_skin')

/** What the shop's server says about the app as a whole. */
export const useInitStore = defineStore('init', () => {
  const AppSkin = ref<AppSkin>(storedSkin.get() || noSkin)
  const tabbarPage = shallowRef<LayoutPage[]>([])
  const tabbarOption = ref<TabbarOption>({ inactiveColor: '#808080', activeColor: '', bgColor: '', style: 1 })
  const tabbarData = ref<TabbarItem[]>([])
  const tabbarPageIndex = ref(0)
  const orderIconText = computed(() => orderIconsOf(tabbarPage.value))
  const pageLoading = ref(false)
  const splashOption = ref<SplashOption>({})
  const isRefund = ref(false)

  /** An unknown name keeps the colours as they are. */
  function setSkin(name?: string) {
    const skin = skinByName(name)
    if (skin) {
      AppSkin.value = skin
      storedSkin.set(skin)
    }
  }

  async function fetchAppConfig() {
    const config = await getConfigInit()
    tabbarPage.value = recordsOf(config.pages)
    splashOption.value = parseJson<SplashOption>(config.start?.layout) ?? {}
    isRefund.value = config.isRefund === 'true'
    setSkin(config.globalBg)
    return config
  }

  let running: Promise<AppConfig> | undefined

  function getAppConfig(showLoading = false) {
    pageLoading.value = showLoading
    running = fetchAppConfig().finally(() => {
      pageLoading.value = false
      running = undefined
    })
    return running
  }

  /** Builds the tab bar: the store's own in a single store's app, else the one of the configuration. */
  function setTabbarData(config: AppConfig) {
    if (stored.storeId.get()) {
      tabbarData.value = storeTabbar()
      return
    }
    const { option, items } = serverTabbar(config)
    tabbarOption.value = option
    tabbarData.value = items
  }

  return {
    AppSkin,
    /** Its colours as style variables, for pages and for what hangs outside of them. */
    skinStyle: computed(() => skinVariables(AppSkin.value)),
    /** The skin's colour as "#rrggbb", dark enough to be read on white or with white on it. */
    cssPrimaryColor: computed(() => rgbaToHex(readable(AppSkin.value.primary))),
    tabbarPage,
    tabbarOption,
    tabbarData,
    tabbarPageIndex,
    orderIconText,
    pageLoading,
    splashOption,
    isRefund,
    getAppConfig,
    /** For pages that open while the app starts: a request in flight is reused. */
    awaitAppConfig: () => running ?? getAppConfig(),
    setTabbarData,
    setTabbarPageIndex: (index: number) => void (tabbarPageIndex.value = index),
    /** Position of the tab item that leads to a tab page, or -1. */
    hasTabbarPage: (pageUrl?: string) => pageUrl ? tabbarData.value.findIndex(item => item.link.pageUrl === pageUrl) : -1,
  }
})

/** The titles of the order icons in the user centre. */
function orderIconsOf(pages: LayoutPage[]): string[] {
  const blocks = parseJson<LayoutItem[]>(pages.find(page => isCode(page.pageType, 2))?.text?.pageLayout)
  return recordsOf(blocks).find(({ componentsName }) => componentsName === 'orderIcon')?.titleList ?? []
}
