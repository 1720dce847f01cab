import type { PaymentKind } from './types'
import type { PageUrl } from '@/common/navigation'
import { readonly, ref } from 'vue'
import { successCodes } from '@/common/constants'
import { $t } from '@/common/messages'
import { $goOn } from '@/common/navigation'
import { topPage } from '@/common/navigation/top-page'
import { isLost } from '@/common/request'
import { stored } from '@/common/storage'
import { useUserStore } from '@/common/stores/user'
import { $showModal } from '@/common/utils/feedback'
import { findUnsettled, forgetPayment, listButtonOf, rememberPayment } from './unsettled'

export interface SendOnceOptions extends Omit<PaymentKind, 'list'> {
  /** The page where the user can look up what happened, with its query. */
  list: PageUrl | (() => PageUrl)
  /** What is paid for, where that outlives the page: an order's number. */
  subject?: () => string
  /** Takes over when nobody knows what happened. By default the user is told, and led to the list. */
  onUnknown?: (text: string) => void
}

/** How a request that moves money ended. "loggedOut": nothing happened, and the login page is open. */
export type SendOutcome<Result>
  = | { state: 'done', answer: Result }
    /** `answer` is there when the operation resolves with its refusals (`getError`). */
    | { state: 'refused', message: string, answer?: Result }
    | { state: 'unknown' | 'loggedOut' }

/**
 * The only path for whatever creates or moves money: it is sent once, and ends as done, refused or unknown. After unknown
 * nothing is sent from this page again; a tap leads to the list. Pages take `usePayment` or `useMoneyForm`, which stand on it.
 */
export function useSendOnce({ list, status, listButton, subject, onUnknown }: SendOnceOptions) {
  const isSending = ref(false)
  const isInDoubt = ref(false)
  const ownSubject = `${Date.now()}.${Math.random()}`
  let sentFrom: unknown

  /** What is remembered of it, should the app be closed. */
  const describe = () => ({ list: typeof list === 'string' ? list : list(), status, listButton, subject: subject?.() ?? ownSubject })
  const toList = () => $goOn(describe().list)

  /** Nobody knows whether the money has moved. */
  async function loseTrack() {
    isInDoubt.value = true
    useUserStore().getAccountList().catch(() => {})
    const payment = describe()
    const content = $t('payment.lost')
    if (onUnknown)
      onUnknown(content)
    else
      await $showModal({ content, showCancel: false, confirmText: $t(listButtonOf(payment)) })
    rememberPayment({ ...findUnsettled(({ subject }) => subject === payment.subject), ...payment, isTold: true })
    if (!onUnknown && topPage() === sentFrom)
      toList()
  }

  /** Resolves with nothing when the tap did not count. */
  async function send<Result extends { code: number, msg: string }>(request: () => Promise<Result>): Promise<SendOutcome<Result> | undefined> {
    if (isSending.value)
      return
    if (isInDoubt.value)
      return void toList()
    sentFrom = topPage()
    const payment = describe()
    isSending.value = true
    rememberPayment(payment)
    try {
      const answer = await request()
      forgetPayment(payment.subject)
      return successCodes.includes(answer.code) ? { state: 'done', answer } : { state: 'refused', message: answer.msg ?? '', answer }
    }
    catch (reason) {
      // An error in our own code may have been thrown after the request went out
      if (reason instanceof Error)
        console.error(reason)
      if (isLost(reason) || reason instanceof Error) {
        await loseTrack()
        return { state: 'unknown' }
      }
      forgetPayment(payment.subject)
      return stored.token.get() ? { state: 'refused', message: (reason as { msg?: string })?.msg ?? '' } : { state: 'loggedOut' }
    }
    finally {
      isSending.value = false
    }
  }

  return { send, loseTrack, describe, toList, isSending: readonly(isSending), isInDoubt: readonly(isInDoubt) }
}
