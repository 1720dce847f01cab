interface Router { options: { history: { state: { position: number } } } }

/**
 * The browser's Back has happened when the app hears of it. Where `mustStay` says so, the browser goes forward again, and the app's
 * router notices neither. Call this while the app loads: of two listeners, the older one hears first.
 */
export function holdBrowserBack(mustStay: () => boolean) {
  let isReturning = false
  addEventListener('popstate', (event) => {
    const { $router } = getApp() as unknown as { $router: Router }
    const steps = $router.options.history.state.position - event.state?.position
    const isHeld = !isReturning && steps > 0 && mustStay()
    if (isHeld)
      history.go(steps)
    if (isHeld || isReturning)
      event.stopImmediatePropagation()
    isReturning = isHeld
  })
}
