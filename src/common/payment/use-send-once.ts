import type { Payable } from './earlier-payments'
import type { watchHoldings } from './holdings'
import type { OpenPayment } from './open-payments'
import type { PayMode } from '@/common/api/pay'
import type { PageUrl } from '@/common/navigation'
import { onScopeDispose, readonly, ref } from 'vue'
import { successCodes } from '@/common/constants'
import { $t } from '@/common/messages'
import { $goOn } from '@/common/navigation'
import { topPage } from '@/common/navigation/top-page'
import { isLost, withRequestId } from '@/common/request'
import { stored } from '@/common/storage'
import { useUserStore } from '@/common/stores/user'
import { $showModal, $toastApp } from '@/common/utils/feedback'
import { behindMask } from '@/common/utils/loading-mask'
import { recordsPage } from '@/common/wallet/use-accounts'
import { watchAccounts } from './holdings'
import { dropPayment, keepPayment, watchOver } from './open-payments'

export interface SendOnceOptions extends Pick<OpenPayment, 'status' | 'listButton'> {
  /**
   * The page where the user can look up what happened, with its query. What no list shows leaves its trace on the account
   * that paid: without a list the app leads to the records of that account, and `<PayList at-once>` offers nothing that is paid later.
   */
  list?: PageUrl | ((paycode?: string) => PageUrl | undefined)
  /** What is paid for, where that outlives the page: an order. */
  paysFor?: () => Payable
  /** The account that pays, where no pay mode names it. */
  account?: () => string | undefined
  /** Watches what the user pays with, where that stands on none of their accounts. */
  watchSource?: () => ReturnType<typeof watchHoldings>
  /** For a payment inside another page: that is told the end, and no page opens. Without a message it is paid. */
  onEnd?: (message?: string) => void
}

/** How a request that moves money ended. "loggedOut": nothing happened, and the login page is open. "unsent": the user had left. */
export type SendOutcome<Result>
  = | { state: 'done', answer: Result, payment: OpenPayment }
    /** `answer` is there when the operation resolves with its refusals (`getError`). */
    | { state: 'refused', message: string, answer?: Result }
    | { state: 'unknown' | 'loggedOut' | 'unsent' }

interface Answer { code: number, msg: string, paycode?: string }

async function outcomeOf<Result extends Answer>(request: () => Promise<Result>) {
  try {
    const answer = await request()
    return successCodes.includes(answer.code) ? { state: 'done' as const, answer } : { state: 'refused' as const, message: answer.msg ?? '', answer }
  }
  catch (reason) {
    // An error in our own code may have been thrown after the request went out
    if (reason instanceof Error)
      console.error(reason)
    if (isLost(reason) || reason instanceof Error)
      return { state: 'unknown' as const }
    return stored.token.get() ? { state: 'refused' as const, message: (reason as { msg?: string })?.msg ?? '' } : { state: 'loggedOut' as const }
  }
}

/**
 * The only path for whatever creates or moves money: it is sent once, and ends as done, refused or unknown. After unknown
 * nothing is sent from this page again; a tap leads to the list. Pages take `usePayment` or `useMoneyForm`, which stand on it.
 */
export function useSendOnce({ list, listButton = 'order.查看订单', status, paysFor, account, watchSource, onEnd }: SendOnceOptions) {
  const user = useUserStore()
  const isSending = ref(false)
  const isInDoubt = ref(false)
  const newId = () => `${Date.now()}${Math.random()}`
  const ownSubject = newId()
  let latest: OpenPayment | undefined
  let isGone = false
  onScopeDispose(() => isGone = true)

  const payable = (): Payable => ({ subject: ownSubject, status, ...paysFor?.() })

  /** Where a payment can be looked up. */
  function listOf(mode?: PayMode, paycode?: string): Pick<OpenPayment, 'list' | 'listButton'> {
    const own = typeof list === 'function' ? list(paycode) : list
    if (own)
      return { list: own, listButton }
    return mode?.type === 'SYS' ? { list: recordsPage(mode.strategy), listButton: 'payment.viewRecords' } : {}
  }

  function toList() {
    if (latest?.list)
      $goOn(latest.list)
    else
      $toastApp($t('payment.unknown'))
  }

  /** Nobody knows whether the money has moved. */
  async function loseTrack(payment: OpenPayment, text = 'payment.lost') {
    isInDoubt.value = true
    latest = payment
    keepPayment({ ...payment, isTold: true })
    if (onEnd)
      return onEnd($t(text))
    const page = topPage()
    await $showModal({ content: $t(text), showCancel: false, ...payment.list && { confirmText: $t(payment.listButton!) } })
    if (topPage() === page && payment.list)
      toList()
  }

  async function follow<Result extends Answer>(payment: OpenPayment, request: () => Promise<Result>, mode?: PayMode): Promise<SendOutcome<Result>> {
    const isFromAccount = !mode || mode.type === 'SYS'
    const hasFallen = isFromAccount && await behindMask(watchSource?.() ?? watchAccounts(mode ? mode.strategy : account?.()))
    if (isGone)
      return { state: 'unsent' }
    keepPayment(payment)
    const outcome = await outcomeOf(async () => withRequestId(payment.id, request))
    if (outcome.state === 'done') {
      const { paycode } = outcome.answer
      if (isFromAccount)
        user.getAccountList().catch(() => {})
      latest = { ...payment, paycode, ...listOf(mode, paycode) }
      if (mode)
        keepPayment(latest)
      else
        dropPayment(latest)
      return { ...outcome, payment: latest }
    }
    const isCarriedOut = outcome.state === 'refused' && hasFallen ? await hasFallen() : false
    if (isCarriedOut !== false) {
      await loseTrack(payment, isCarriedOut ? 'payment.refusedButPaid' : 'payment.refusedUnclear')
      return { state: 'unknown' }
    }
    if (outcome.state === 'unknown')
      await loseTrack(payment)
    else
      dropPayment(payment)
    return outcome
  }

  /** Without a mode, one of the user's own accounts pays. */
  async function send<Result extends Answer>(request: () => Promise<Result>, mode?: PayMode) {
    const payment: OpenPayment = { id: newId(), userId: user.userInfo.userId, startedAt: Date.now(), subject: payable().subject, status, ...listOf(mode) }
    isSending.value = true
    const stopWatching = watchOver(payment)
    try {
      return await follow(payment, request, mode)
    }
    finally {
      stopWatching()
      isSending.value = false
    }
  }

  return { send, loseTrack, payable, toList, isSending: readonly(isSending), isInDoubt: readonly(isInDoubt) }
}
