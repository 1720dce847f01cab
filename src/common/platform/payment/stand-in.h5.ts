import type { PayResult } from './index'
import { $t } from '@/common/messages'
import { settings } from '@/common/settings'
import { $showModal, $toast } from '@/common/utils/feedback'

const results: Record<string, PayResult> = { approve: 'made', refuse: 'refused', leave: 'cancelled' }

export const standInFor = (order: string) => `${settings.payStandIn}?order=${encodeURIComponent(order)}`

/** Lays the provider's page over the app, as a phone does with its payment apps, and waits for the shopper's decision. Back is one, too. */
export function payInStandIn(order: string): Promise<PayResult> {
  if (!settings.payStandIn) {
    $toast($t('payment.onPhoneOnly'))
    return Promise.resolve('refused')
  }
  const frame = document.createElement('iframe')
  frame.src = standInFor(order)
  frame.style.cssText = 'position:fixed;inset:0;width:100%;height:100%;border:0;z-index:99999;background:#fff'
  document.body.append(frame)
  return new Promise((resolve) => {
    const listen = ({ source, data }: MessageEvent) => source === frame.contentWindow && results[data?.payment] && end(results[data.payment])
    const leave = () => end('cancelled')
    function end(result: PayResult) {
      removeEventListener('message', listen)
      removeEventListener('popstate', leave)
      frame.remove()
      resolve(result)
    }
    addEventListener('message', listen)
    addEventListener('popstate', leave)
  })
}

function open(url: string) {
  const tab = globalThis.open(url, '_blank')
  if (tab)
    tab.opener = null // the page belongs to another site
  return !!tab
}

/** Opens a tab. Browsers allow that right after a tap only, so a late one asks for another tap. */
export const openTab = async (url: string) => open(url) || (await $showModal({ content: $t('payment.openPage') }) && open(url))
