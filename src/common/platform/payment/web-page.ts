// #ifdef H5
import { openTab } from './stand-in.h5'
// #endif

/** Opens a provider's page outside the app. Resolves with whether it is open. */
export async function openPayPage(address = ''): Promise<boolean> {
  if (!/^https?:\/\//i.test(address)) // any other kind could start other apps
    return false
  // #ifdef APP-PLUS
  return new Promise((resolve) => {
    plus.runtime.openURL(address, () => resolve(false))
    setTimeout(() => resolve(true), 500) // the phone reports nothing but failures
  })
  // #endif
  // #ifndef APP-PLUS
  return openTab(address)
  // #endif
}
