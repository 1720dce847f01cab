import { $t } from '@/common/messages'
import { $toastApp } from '@/common/utils/feedback'
// #ifdef H5
import { openTab } from './stand-in.h5'
// #endif

/** Web pages, WeChat, Alipay and UnionPay. Any other scheme could start any app, or run as a script. */
const payLink = /^(?:https?|weixin|alipays?|alipayqr|upwallet|uppaywallet|uppay):\/\//i

function open(url: string): Promise<boolean> {
  // #ifdef APP-PLUS
  return new Promise((resolve) => {
    plus.runtime.openURL(url, () => resolve(false))
    setTimeout(() => resolve(true), 500) // the phone reports nothing but failures
  })
  // #endif
  // #ifndef APP-PLUS
  return openTab(url)
  // #endif
}

/** Opens a provider's page or app. Resolves with whether it is open, and tells the user when it is not. */
export async function openPayPage(url = '') {
  const isOpen = payLink.test(url) && await open(url)
  if (!isOpen)
    $toastApp($t('payment.notOpened'))
  return isOpen
}
