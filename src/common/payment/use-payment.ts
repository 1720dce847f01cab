import type { SystemPayOptions } from './types'
import type { SendOnceOptions, SendOutcome } from './use-send-once'
import type { PayFields, PayMode, PayResponse } from '@/common/api/pay'
import type { Amount } from '@/common/utils/money'
import { computed, reactive, shallowRef } from 'vue'
import { payResultQueries } from '@/common/api/pay'
import { $t } from '@/common/messages'
import { $goRedirectTo, $goTo } from '@/common/navigation'
import { useUserStore } from '@/common/stores/user'
import { isCode, isSet } from '@/common/utils/code'
import { $showModal, $toastApp } from '@/common/utils/feedback'
import { isAmount } from '@/common/utils/money'
import { wait } from '@/common/utils/wait'
import { askForStatus, findUnsettled, forgetPayment } from './unsettled'
import { usePay } from './use-pay'
import { useSendOnce } from './use-send-once'

type Leads = Pick<SystemPayOptions, 'successUrl' | 'errorUrl' | 'orderUrl' | 'callBack' | 'orderIdKey' | 'offlinePayCode'>
type Secrets = Pick<PayFields, 'payword' | 'bindCardId'>

interface PaymentOptions extends SendOnceOptions, Leads {
  /** The amount on screen. Nothing is sent while it is missing. */
  amount: () => Amount
  /** Creates or pays. A refusal that it resolves with (`getError`) is shown on the error page. */
  request: (pay: PayFields, mode: PayMode) => Promise<PayResponse>
  /** The code of an earlier payment for the same thing that another page began. */
  earlierPaycode?: () => string | undefined
  /** The server wants the pay password with every mode, not only with the user's own accounts. */
  alwaysPassword?: boolean
  /** The channel that runs once the request is accepted, where that is not the mode's own. */
  channelOf?: (mode: PayMode) => string
  /** Called with the request's outcome, before its channel runs. */
  onSent?: (outcome: SendOutcome<PayResponse>) => void
}

/** Time that a page takes to open over this one, or in its place. */
const openingMs = 500

const orderError = (message: string) => `order/error?msg=${encodeURIComponent(message)}` as const

/**
 * A page that takes money: the card or the password that a mode needs, one request, the channel, and the way to what
 * became of it. The page places `<PaymentViews :payment>` first, and calls `payment.pay(mode)` when its checks have passed.
 */
export function usePayment(options: PaymentOptions) {
  const { amount, request, earlierPaycode, alwaysPassword, onSent, status = 'goods', errorUrl = orderError } = options
  const once = useSendOnce({ ...options, status })
  const user = useUserStore()
  /** What waits for the pay password. */
  const asking = shallowRef<{ mode: PayMode, secrets?: Secrets }>()
  const hook = usePay({
    fastBankCardCb: (mode, { bindCardId }) => alwaysPassword ? asking.value = { mode, secrets: { bindCardId } } : payWith(mode, { bindCardId }),
  })

  /** A pending payment must not be made a second time by accident. */
  async function mayPayAgain() {
    const earlier = findUnsettled(({ subject, paycode }) => subject === once.describe().subject || (!!paycode && paycode === earlierPaycode?.()))
    if (!earlier)
      return true
    const { state } = await askForStatus(earlier)
    if (state === 'loggedOut')
      return false
    const isOpen = state === 'pending' || state === 'unknown'
    if (isOpen && !await $showModal({ content: $t('payment.stillOpen'), confirmText: $t('payment.payAnyway') }))
      return false
    forgetPayment(earlier.subject)
    if (state !== 'paid')
      return true
    $toastApp($t('payment.paidMeanwhile'))
    $goRedirectTo(earlier.successPage ?? earlier.list)
    await wait(openingMs)
    return false
  }

  async function sendAndFollow(mode: PayMode, secrets: Secrets) {
    if (once.isInDoubt.value)
      return once.toList()
    // The amount is read after the confirmation, at the moment of the request
    if (!await mayPayAgain() || !isAmount(amount()))
      return
    const payMoney = amount()!
    const outcome = await once.send(() => request({ payId: mode.id, fromType: 'app', ...secrets }, mode))
    if (!outcome)
      return
    onSent?.(outcome)
    if (!('answer' in outcome) || !outcome.answer)
      return
    const { successUrl, orderUrl, callBack, orderIdKey, offlinePayCode } = options
    try {
      const leads = { successUrl, errorUrl, orderUrl, callBack, orderIdKey, offlinePayCode }
      await hook.systemPay({ ...leads, payType: options.channelOf?.(mode) ?? mode.type, resolveData: outcome.answer, api: payResultQueries[status], payMoney, kind: once.describe() })
    }
    catch (reason) {
      // An error in our own code says nothing about a payment that the server has accepted
      if (reason instanceof Error) {
        console.error(reason)
        return once.loseTrack()
      }
      forgetPayment(once.describe().subject)
      const path = errorUrl((reason as { msg?: string })?.msg ?? '')
      if (path)
        $goTo(`/pages/${path}`)
    }
  }

  /** Pays with a mode whose password or card is known, or that needs none. */
  function payWith(mode: PayMode, secrets: Secrets = {}) {
    return hook.payOnce(() => sendAndFollow(mode, secrets))
  }

  /** Nobody can type a pay password that they have not set. It may have been set on another phone since. */
  async function hasPassword() {
    const lacksOne = () => user.isLogin && !isSet(user.userInfo.isPayword)
    if (lacksOne())
      await user.getUserInfo().catch(() => {})
    return !lacksOne()
  }

  /** Pays with a mode, after asking for what it needs. */
  function pay(mode: PayMode) {
    return hook.payOnce(async () => {
      if (once.isInDoubt.value)
        return once.toList()
      if (isCode(mode.fastPayType, 2)) {
        hook.checkCardPay(mode)
        return wait(openingMs)
      }
      if (mode.type !== 'SYS' && !alwaysPassword)
        await sendAndFollow(mode, {})
      else if (await hasPassword())
        asking.value = { mode }
      else
        $goTo('/pages/public/setting/pay-pwd', { type: 1 })
    })
  }

  function confirmPassword(payword: string) {
    const waiting = asking.value
    asking.value = undefined
    return waiting && payWith(waiting.mode, { ...waiting.secrets, payword })
  }

  return reactive({
    pay,
    payWith,
    toList: once.toList,
    /** From the tap until the payment has settled. */
    isPaying: hook.isPaying,
    isSettling: hook.isSettling,
    /** For a tap meanwhile: a user who was expected back from another app is asked how it went. */
    resume: () => hook.payOnce(async () => {}),
    isInDoubt: once.isInDoubt,
    amount: computed(() => amount() ?? undefined),
    /** For `<PaymentViews>`. */
    views: {
      isAsking: hook.payLoading,
      password: computed(() => ({ show: !!asking.value, onConfirm: confirmPassword, onClose: () => void (asking.value = undefined) })),
      code: { param: hook.commonViewParam, onSuccess: hook.confirmCommonView, onReset: hook.closeCommonView },
    },
  })
}

export type Payment = ReturnType<typeof usePayment>
