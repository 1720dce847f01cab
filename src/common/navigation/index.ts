import type { PageUrl } from './page-url'
import { loginPage, tabbarPagePath } from '@/common/constants'
import { sendToHost } from '@/common/platform/host-app'
import { useOwnUrlsStore } from '@/common/stores/own-urls'
import { useUserStore } from '@/common/stores/user'
import { $toastApp } from '@/common/utils/feedback'
import { withQuery } from '@/common/utils/query'
import { needsNoLogin } from './no-login-paths'
import { topPage } from './top-page'

export type { PagePath, PageUrl } from './page-url'

type Params = Record<string, unknown>

/** What an opened page can hand back to the page that opened it. */
type Events = Record<string, (value: never) => void>

/** Something to hand to the opened page as soon as it is there. */
interface OpenerMessage { name: string, value: unknown }

type OpenKind = 'navigateTo' | 'redirectTo' | 'reLaunch'

const home = tabbarPagePath.home
const pathOf = (url: string) => url.split('?')[0]
const isTabPage = (url: string) => Object.values<string>(tabbarPagePath).includes(pathOf(url))

/** The path of a page of the stack, counted from the top: 1 is the page on screen. */
export function pageRouteAt(depth = 1) {
  const page = getCurrentPages().slice(-depth)[0]
  return getCurrentPages().length >= depth ? `/${page.route}` : ''
}

/** A page that the runtime refuses to open leaves everything as it was. It is only logged. */
function fail({ errMsg }: { errMsg: string }) {
  if (import.meta.env.DEV)
    console.error(`Navigation from ${pageRouteAt() || 'the start'} failed: ${errMsg}`)
}

export const $switchTab = (url: PageUrl) => uni.switchTab({ url, fail })

/** The tab bar follows: the home page marks its own item when it is shown. */
export const $goHome = () => $switchTab(home)

/** The URL of the page that is on its way. A second tap can ask for it again, or a second response. */
let opening = ''
const hasOpened = () => void (opening = '')

/** A second tap can still reach the page beneath the one that the first has opened. */
const isOnTop = (url: string) => url === (topPage() as { $page?: { fullPath: string } } | undefined)?.$page?.fullPath

/** Tab pages are switched to: the runtime refuses to stack them. */
function move(url: string, kind: OpenKind, events?: Events, message?: OpenerMessage) {
  if (!url || url === opening)
    return
  if (kind === 'reLaunch')
    startOver(url)
  else if (isTabPage(url))
    uni.switchTab({ url: pathOf(url), fail })
  else if (kind === 'redirectTo')
    uni.redirectTo({ url, events, fail } as UniApp.RedirectToOptions)
  else if (!isOnTop(url))
    push(url, events, message)
}

function startOver(url: string) {
  opening = url
  uni.reLaunch({ url, fail, complete: hasOpened })
}

function push(url: string, events?: Events, message?: OpenerMessage) {
  opening = url
  uni.navigateTo({
    url,
    events,
    fail,
    success: message && (({ eventChannel }) => eventChannel.emit(message.name, message.value)),
    complete: hasOpened,
  })
}

/** Opens a page without asking for a login. The page trusts its query: see `useOwnPageQuery`. */
export function openPage(url: string, kind: OpenKind = 'navigateTo', events?: Events, message?: OpenerMessage) {
  useOwnUrlsStore().remember(url)
  move(url, kind, events, message)
}

export const mayOpen = (path: string) => !useUserStore().isGuest() || needsNoLogin(path)

/** The URL to open, or nothing when a login is needed first: then the login page opens. */
export function buildGatedUrl(url: string, params: Params = {}) {
  if (mayOpen(pathOf(url)))
    return withQuery(url, params)
  $goLogin()
  return ''
}

export function $goTo(url: PageUrl, params?: Params, events?: Events, message?: OpenerMessage) {
  return openPage(buildGatedUrl(url, params), 'navigateTo', events, message)
}

/** `$goTo` for a URL that the shop's server names: nobody knows beforehand whether the app has that page. */
export const $goToLink = (url: string, params?: Params) => openPage(buildGatedUrl(url, params))

/** Any page but the splash page, which would make the app a single store's, and somebody the user's inviter. */
const openToStrangers = /^\/pages\/(?!splash)[\w/-]+(?:\?|$)/

/** Opens a URL that a merchant wrote, or that came with a link or a scanned code. The page shows none of its words. */
export function $goToForeignLink(url: string, params?: Params, kind: OpenKind = 'navigateTo') {
  if (openToStrangers.test(url))
    move(buildGatedUrl(url, params), kind)
}

export function $goRedirectTo(url: PageUrl, params?: Params, events?: Events) {
  return openPage(buildGatedUrl(url, params), 'redirectTo', events)
}

/** Replaces a page that has done its work. If the target is the page beneath, goes back to it instead. */
export function $goOn(url: PageUrl, params?: Params) {
  return pageRouteAt(2) === pathOf(url) ? $back() : $goRedirectTo(url, params)
}

/** Several responses can ask for a login at once; one page is enough. */
export function $goLogin() {
  openPage(loginPage)
}

/** Goes back, or home from the last page. */
export function $back(delta: unknown = 1) {
  const steps = typeof delta === 'number' ? delta : 1
  if (getCurrentPages().length > steps)
    return void uni.navigateBack({ delta: steps, fail })
  sendToHost('closeMiniProgram', { msg: '' })
  $goHome()
}

/** Shows a result as a toast and goes back, unless the user has already left. */
export function $toastAndBack(text: string, delta = 1) {
  $toastApp(text)
  const asking = topPage()
  setTimeout(() => {
    if (topPage() === asking && !isTabPage(pageRouteAt())) // no form is a tab: whoever is on one left before the response
      $back(delta)
  }, 1000)
}

/** Opens an article, which may live on another site. */
export function $goToInformation(id: string | number, type?: unknown, url?: string) {
  if (type === 1 && url)
    $goToForeignLink('/pages/web', { url })
  else
    $goTo('/pages/information/info', { id })
}
