import { hideMask } from './mask.h5'

/**
 * The runtime draws its dialogs, sheets and pictures outside the pages, and the app its loading mask: there they would outlast the page
 * that has opened them. Whoever leaves it has answered with no, as by the Escape key, which closes only what is on screen already:
 * what the app asks as it moves on belongs to the next page.
 */
function closeAll() {
  hideMask()
  document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }))
}

/** Call this in the app's setup: the runtime has taken the former page off its stack by then. */
export function closeDialogsWithPage() {
  let isAppGoingBack = false
  for (const name of ['navigateTo', 'redirectTo', 'reLaunch', 'switchTab'])
    uni.addInterceptor(name, { invoke: closeAll })
  uni.addInterceptor('navigateBack', {
    invoke() {
      closeAll()
      isAppGoingBack = true
    },
    fail: () => void (isAppGoingBack = false), // the page has kept its user
  })
  addEventListener('popstate', () => {
    if (!isAppGoingBack)
      closeAll()
    isAppGoingBack = false
  })
}
