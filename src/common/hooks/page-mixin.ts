import titleKeys from 'virtual:page-titles'
import { watch, watchEffect } from 'vue'
import { defaultLocale } from '@/common/constants'
import { getLocale, pageTitle } from '@/common/messages'
import { $goHome, mayOpen, openPage } from '@/common/navigation'
import { topPage } from '@/common/navigation/top-page'
import { recallPayments } from '@/common/payment/recall'
import { loadGlobalSettings } from '@/common/start-up'
import { withQuery } from '@/common/utils/query'
import { closeOnBack } from './overlays'
import { asksBeforeBack } from './use-unsaved-input'
// #ifdef H5
import { endStartScreen } from '@/common/platform/start-screen.h5'
// #endif

const top = () => topPage()?.route ?? ''

/** Back from these leaves the app. Any other page that stands alone, as after a shared link, leads home. */
const isExit = (route: string) => /^pages\/(?:tabbar\/|splash$|404$)/.test(route)

/** On every page: its title in the shopper's language, a way home, and the login gate for a URL typed into the browser. */
export const pageMixin = {
  onLoad(this: any, query: Record<string, string>) {
    // #ifdef H5
    // The browser's router forgets who opened a page once another page was opened from it
    const opener = this.getOpenerEventChannel()
    this.getOpenerEventChannel = () => opener

    // As on a phone: the fields of a link are no props of what the page draws
    this.$.inheritAttrs = false

    if (!isExit(this.route))
      this.$page.meta.isQuit = false // the title bar has its arrow

    const path = `/${this.route}`
    if (!mayOpen(path))
      setTimeout(() => openPage(withQuery('/pages/splash', { url: withQuery(path, query ?? {}) }), 'reLaunch'))
    // #endif
  },
  onReady(this: any) {
    // #ifdef H5
    if (this.route !== 'pages/splash') // it has the same logo, and takes over by itself
      endStartScreen()
    // #endif
  },
  onBackPress(this: any, press: { from?: string }) {
    if (closeOnBack(press) || asksBeforeBack(press))
      return true
    const leadsHome = press.from === 'backbutton' && this.$page.meta.isQuit && !isExit(this.route)
    if (leadsHome)
      $goHome()
    return leadsHome
  },
  onShow() {
    loadGlobalSettings()
    setTitle(top())
    recallPayments()
  },
}

function setTitle(route: string) {
  const title = pageTitle(titleKeys[route] ?? '')
  if (title)
    uni.setNavigationBarTitle({ title, fail: () => {} })
}

/** The page on screen follows a switch of language at once, the others when they are shown again. */
export function followLocale() {
  watchEffect(() => setTitle(top()))
  watch(getLocale, async (locale, former) => {
    if (former || locale !== defaultLocale) // the kit's own texts are Chinese until it is told otherwise
      (await import('@/common/messages/kit')).setKitLocale(getLocale())
  }, { immediate: true })
}
