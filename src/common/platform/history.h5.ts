import type { App } from 'vue'

/**
 * The runtime follows the browser's Back to a page that is still open, and Forward to one that opens on top of it. Anywhere else it
 * would leave the wrong page on screen, or one that it has closed: at a URL that somebody has typed into the app's tab, or followed
 * there, at the start, at a tab, and at what lies before a reload. There the app starts anew. Call this before the runtime is
 * installed, so that this listener runs first.
 */
export function reloadWhereLost(app: App) {
  addEventListener('popstate', (event) => {
    const { options, resolve } = app.config.globalProperties.$router
    const url = location.hash.slice(1)
    const { position } = options.history.state
    const stepsBack = position - event.state?.position
    if (stepsBack > 0 ? stepsBack < getCurrentPages().length : event.state && !resolve(url).meta.isQuit)
      return
    event.stopImmediatePropagation()
    if (!event.state) // the runtime would count its pages from 1 again, and on the way back take one for another
      history.replaceState({ current: url, position: position + 1, __id__: Date.now() }, '')
    location.reload()
  })
}

/** For a page that tells what has just happened: a reload, or a way back through the history, opens the start in its place. */
export const leaveUrlToStart = () => history.replaceState({ ...history.state, current: '/' }, '', '#/')
