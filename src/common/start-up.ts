import { ref } from 'vue'
import { getBasicsQiniu } from '@/common/api/system'
import { defaultLocale } from '@/common/constants'
import { getLocale, messagesReady, setLocale } from '@/common/messages'
import { cookieJar, isLost } from '@/common/request'
import { skipToast } from '@/common/request/interceptors'
import { stored } from '@/common/storage'
import { useBasicsStore, useGlobalStore, useInitStore, useShoppingCartStore, useUserStore } from '@/common/stores'
import { askAgainOnline } from '@/common/utils/ask-again'

/** Opens once the app has launched and holds its configuration, and stays open. */
class AppReadyBarrier {
  private isRequestComplete = false
  private isAppInitComplete = false
  private waiting: (() => void)[] = []

  on(callback: () => void) {
    this.waiting.push(callback)
    this.checkCompleteStatus()
  }

  requestComplete() {
    this.isRequestComplete = true
    this.checkCompleteStatus()
  }

  appInitComplete() {
    this.isAppInitComplete = true
    this.checkCompleteStatus()
  }

  private checkCompleteStatus() {
    if (this.isRequestComplete && this.isAppInitComplete)
      this.waiting.splice(0).forEach(callback => callback())
  }
}

export const appReadyBarrier = new AppReadyBarrier()

/** The configuration did not arrive or could not be read. `loadApp` tries again, and so does the return of the network. */
export const startFailed = ref(false)

/** The server describes its pages and its tab bar in the shopper's language: after a switch it is asked anew. */
export const reloadForLocale = askAgainOnline(async () => {
  const locale = getLocale()
  const init = useInitStore()
  const config = await init.getAppConfig()
  if (getLocale() !== locale)
    return
  init.setTabbarData(config)
  uni.$emit('appLocaleChange')
})

async function fetchGlobalSettings() {
  const { siteCurrency, siteClient, host } = await getBasicsQiniu()
  const countryCode = stored.locale.get() || siteClient || defaultLocale
  const isOther = countryCode !== getLocale() // the first start of a shop that speaks another language
  await setLocale(countryCode)
  if (isOther)
    appReadyBarrier.on(() => reloadForLocale().catch(() => {}))
  useGlobalStore().setGlobal({ unitEn: siteCurrency || '￥', countryCode, host })
  const { loadMapKeys } = await import('@/common/utils/map/services')
  await loadMapKeys()
}

let globalSettings: Promise<void> | undefined

const getGlobalSettings = askAgainOnline(() => globalSettings ??= fetchGlobalSettings().catch((failure) => {
  if (isLost(failure))
    globalSettings = undefined
  throw failure
}))

/**
 * Currency, language and file host of the shop, then the keys of its maps. Nothing waits for them: the shop opens with
 * those of the last run. After a network fault the next page asks again, or the return of the network; a refusal would
 * only be repeated.
 */
export function loadGlobalSettings() {
  getGlobalSettings().catch(skipToast)
}

async function loadUser() {
  if (!stored.token.get())
    return stored.userInfo.remove()
  cookieJar.init() // before the first response writes over the cookies of the last run
  await useUserStore().getUserInfo().catch(reason => isLost(reason) || Promise.reject(reason))
  await useShoppingCartStore().getCart() // a lost one comes by itself once the network is back, as the user does
}

const loadConfig = askAgainOnline(async () => {
  startFailed.value = false
  const init = useInitStore()
  try {
    const [config] = await Promise.all([init.getAppConfig(), messagesReady()])
    init.setTabbarData(config)
    appReadyBarrier.requestComplete()
  }
  catch (reason) {
    startFailed.value = true
    throw reason
  }
})

/** Everything that the first page needs. */
export async function loadApp() {
  loadUser().catch(skipToast)
  useBasicsStore().getBasicsSetting().catch(skipToast)
  await loadConfig().catch(() => {}) // the splash page says so
}
