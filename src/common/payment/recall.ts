import type { OpenPayment } from './open-payments'
import { $t, messagesReady } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { topPage } from '@/common/navigation/top-page'
import { stored } from '@/common/storage'
import { $showModal } from '@/common/utils/feedback'
import { dropPayment, isWatched, notePayment, openPayments } from './open-payments'
import { askOnce, askUntilCertain, waitForPayment } from './status'

/** Not any more once a page has seen it through, or another user has logged in. */
const isOpen = ({ id }: OpenPayment) => openPayments().some(payment => payment.id === id)

/** Says what became of a payment that no page is following any more. The user hears of it once, and again when it arrives. */
async function recall(payment: OpenPayment) {
  let { state } = payment.isTold ? await askOnce(payment) : await askUntilCertain(payment)
  if (state === 'pending' && !payment.isTold)
    ({ state } = await waitForPayment(payment))
  await messagesReady()
  if (state === 'loggedOut' || (payment.isTold && state !== 'paid') || !isOpen(payment))
    return
  const { list, listButton } = payment
  const content = $t(state === 'paid' ? 'payment.paidMeanwhile' : state === 'refused' ? 'payment.refusedMeanwhile' : 'payment.leftOpen')
  const wantsList = await $showModal({ content, ...list ? { confirmText: $t(listButton!), cancelText: $t('payment.later') } : { showCancel: false } })
  if (state === 'paid')
    dropPayment(payment)
  else
    notePayment(payment, { isTold: true, isRefused: state === 'refused' })
  if (wantsList && list)
    $goTo(list)
}

/** The login whose payments have been looked up since the app came to the front. */
let lookedFor = ''

async function lookUp() {
  for (const payment of openPayments()) {
    if (isOpen(payment) && !isWatched(payment))
      await recall(payment)
  }
}

/** Ends with the latest look-up. The next one waits for it, so that nobody hears of a payment twice. */
let lastLookUp = Promise.resolve()

/** Looks up the user's open payments, once for each time that the app comes to the front, and after a login. */
export async function recallPayments() {
  const login = stored.token.get() ?? ''
  if (!login || login === lookedFor || [undefined, 'pages/splash'].includes(topPage()?.route))
    return
  lookedFor = login
  lastLookUp = lastLookUp.then(lookUp, lookUp)
  await lastLookUp
}

export function recallAnew() {
  lookedFor = ''
  return recallPayments()
}
