import { $goHome } from '@/common/navigation'

interface Router {
  options: { history: { state: { position: number, forward: string | null } } }
  resolve: (url: string) => { meta: { isQuit?: boolean } }
}

/**
 * What the browser's Back and Forward do, and a URL that somebody types into the app's tab or follows there. The browser has moved
 * already when the app hears of it. Then, in this order:
 *
 * 1. Where a page would be lost, and `asksFirst` says that its user is asked, the browser returns. `leave` takes it there again.
 * 2. The runtime follows to a page that is still open, and to one that opens on top. Anywhere else it would leave the wrong page on
 *    screen, or one that it has closed: at a typed URL, at the start, at a tab, and beyond a reload. There the app starts anew.
 *
 * Call this before the runtime is installed: listeners run in the order in which they were added.
 */
export function followBrowser(asksFirst: (leave: () => void) => boolean) {
  /** The app itself leads back, or the user has agreed to leave. */
  let isLed = false

  function beforeRuntime(event: PopStateEvent) {
    const { options, resolve } = (getApp() as unknown as { $router: Router }).$router
    const { position, forward } = options.history.state
    const url = location.hash.slice(1)
    const steps = event.state ? event.state.position - position : 1
    if (!steps) // it has returned
      return event.stopImmediatePropagation()
    const mayAsk = !isLed
    isLed = false
    const startsAnew = steps < 0 ? -steps >= getCurrentPages().length : !event.state || !forward || resolve(url).meta.isQuit

    const leave = () => {
      isLed = true
      history.go(steps)
    }
    if (mayAsk && (steps < 0 || startsAnew) && asksFirst(leave)) {
      event.stopImmediatePropagation()
      history.go(-steps)
    }
    else if (startsAnew) {
      event.stopImmediatePropagation()
      if (!event.state) // the runtime would take the history's length for the position, and that ends at 50
        history.replaceState({ position: position + 1 }, '')
      location.reload()
    }
  }

  // What lies ahead was opened before this start. The runtime would give its numbers to new pages, too, and show one for another
  if (history.state)
    history.replaceState({ ...history.state, forward: null }, '')
  addEventListener('popstate', beforeRuntime)
  // The title bar's arrow on a page that stands alone, as after a reload
  uni.addInterceptor('reLaunch', { invoke: ({ url }: { url: string }) => !(url === '/' && asksFirst($goHome)) })
  uni.addInterceptor('navigateBack', { invoke: () => void (isLed = true), fail: () => void (isLed = false) }) // it fails where the page has kept its user
}

/** For a page that tells what has just happened: a reload, or a way back through the history, opens the start in its place. */
export const leaveUrlToStart = () => history.replaceState({ ...history.state, current: '/' }, '', '#/')
