import type { SplashOption } from '@/common/utils/splash'
import { onHide, onUnload } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { tabbarPagePath } from '@/common/constants'
import { distinctValues, keepCouponShare } from '@/common/coupon-share'
import { $goToForeignLink, $switchTab } from '@/common/navigation'
import { hasPage } from '@/common/navigation/known-pages'
import { isShared } from '@/common/navigation/shared-pages'
import { appReadyBarrier } from '@/common/start-up'
import { deviceItem, stored } from '@/common/storage'
import { useInitStore } from '@/common/stores'
import { useOwnUrlsStore } from '@/common/stores/own-urls'
import { decodePageQuery, parseQuery, safeDecode, withoutEmpty } from '@/common/utils/query'
import { decideSplash, splashSeconds, splashTarget } from '@/common/utils/splash'

type LinkQuery = Partial<Record<'url' | 'scene' | 'salt' | 'storeId' | 'pc' | 'couponShareCode' | 'categoryId' | 'subareaId' | 'id', string>>

const lastSplash = deviceItem<SplashOption>('splashSetting')
const home = tabbarPagePath.home

/** The way from the start of the app to its first page: takes the shared link, shows the shop's pictures, leads on. */
export function useSplash() {
  const init = useInitStore()
  const showImages = ref(false)
  const seconds = ref<number>()
  let query: LinkQuery = {}
  /** A guest typed the URL of a page into the browser, which needs a login first. Any page may be opened that way. */
  let isOwnUrl = false
  let current = 0
  let timer: ReturnType<typeof setInterval> | undefined
  let finishing = false
  /** The page has been covered by another: its first show is no return. */
  let wasLeft = false
  /** The server has closed the shop to this user meanwhile, and the app says so. */
  let isGone = false

  const pause = () => clearInterval(timer)

  function begin(raw?: Record<string, string>) {
    const link = decodePageQuery<LinkQuery>(raw)
    isOwnUrl = useOwnUrlsStore().has('/pages/splash', link)
    query = readLink(link)
    appReadyBarrier.on(() => {
      if (isGone)
        return
      const { show, remember } = decideSplash(init.splashOption, lastSplash.get())
      if (remember)
        lastSplash.set(remember)
      if (!show)
        return finish()
      showImages.value = true
      onPicture(0)
    })
  }

  function onPicture(index: number) {
    current = index
    const from = splashSeconds(init.splashOption as SplashOption, index)
    if (from)
      countDown(from)
  }

  function countDown(from: number) {
    pause()
    seconds.value = from
    timer = setInterval(() => {
      seconds.value!--
      if (!seconds.value)
        finish()
    }, 1000)
  }

  /** A tapped picture's page gets time to open; one that leads nowhere holds nothing up. */
  function hold() {
    if (seconds.value)
      countDown(Math.max(2, seconds.value))
  }

  function finish() {
    finishing = true
    pause()
    const { url = home, ...params } = query
    const target = splashTarget(url)
    if (target.split('?')[0] === home || !(isShared(target) || (isOwnUrl && hasPage(target))))
      return $switchTab(home)
    $goToForeignLink(target, target.includes('?') ? {} : params, 'reLaunch')
  }

  /** Back from a picture's page the count goes on; back from the login page the link is followed, or given up. */
  function resume() {
    if (!wasLeft)
      return
    if (finishing)
      stored.token.get() ? finish() : $switchTab(home)
    else if (showImages.value && seconds.value)
      countDown(seconds.value)
    else if (showImages.value)
      onPicture(current)
  }

  onHide(() => {
    wasLeft = true
    pause()
  })
  onUnload(() => {
    isGone = true
    pause()
  })

  return {
    pictures: computed(() => showImages.value ? init.splashOption.imgList ?? [] : []),
    seconds,
    begin,
    resume,
    onPicture,
    hold,
    finish,
  }
}

/** Keeps who invited the shopper and which store they came for. A scanned code packs its fields into `scene`. */
function readLink({ scene, url, salt, storeId, pc, couponShareCode, categoryId, subareaId, id }: LinkQuery): LinkQuery {
  const query: LinkQuery = { ...parseQuery(safeDecode(scene ?? '')), ...withoutEmpty({ url, salt, storeId, pc }) }
  if (query.salt)
    stored.userSalt.set(query.salt)
  if (query.pc)
    stored.beerDeviceShareCode.set(query.pc)
  if (storeId)
    stored.storeId.set(storeId)
  keepCouponShare({ salt: query.salt, couponShareCode: couponShareCode || query.couponShareCode })
  // A coupon's link goes on with the goods that the coupon is for
  return couponShareCode ? { id, categoryId: distinctValues(categoryId).join(), subareaId: distinctValues(subareaId).join(), ...query } : query
}
