import type { OpenPayment } from './open-payments'
import type { ResultPages } from './result-pages'
import type { PayEnd } from './use-channel'
import type { SendOnceOptions } from './use-send-once'
import type { PayFields, PayMode, PayResponse } from '@/common/api/pay'
import type { QuickPayCard } from '@/common/api/quick-pay-cards'
import type { PagePath } from '@/common/navigation'
import type { Amount } from '@/common/utils/money'
import { onShow } from '@dcloudio/uni-app'
import { computed, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { useLeaving } from '@/common/hooks/use-leaving'
import { tellFailure } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { topPage } from '@/common/navigation/top-page'
import { useUserStore } from '@/common/stores/user'
import { isCode, isSet } from '@/common/utils/code'
import { $showModal } from '@/common/utils/feedback'
import { behindMask } from '@/common/utils/loading-mask'
import { decimal, formatMoney, isAmount } from '@/common/utils/money'
import { mayPay } from './earlier-payments'
import { keepPayment, watchOver } from './open-payments'
import { leadTo, noteEnd } from './result-pages'
import { useChannel } from './use-channel'
import { useSendOnce } from './use-send-once'

interface PaymentOptions extends SendOnceOptions, ResultPages {
  /** The status query that knows these payments: the server asks for each kind at an address of its own. */
  status: NonNullable<SendOnceOptions['status']>
  /** The amount on screen. Nothing is sent while it is missing. */
  amount: () => Amount
  /** Asks the server what it costs now, and shows that. The payment asks right before it is sent, and stops when the user saw another amount. */
  price?: () => Promise<Amount>
  /** Creates or pays. A refusal that it resolves with (`getError`) is shown on the error page. */
  request: (pay: PayFields, mode: PayMode) => Promise<PayResponse>
  /** The server wants the pay password with every mode, not only with the user's own accounts. */
  alwaysPassword?: boolean
  /** The channel that runs once the request is accepted, where that is not the mode's own. */
  channelOf?: (mode: PayMode) => string
  /** The request was accepted, whatever becomes of its payment. */
  onAccepted?: () => void
  /** The page that tells of the success. Without one a toast does, and the user stays. */
  successUrl?: (paycode: string) => PagePath
}

/** How the user wants to pay, and what that mode needs. */
interface Choice { mode: PayMode, secrets: Pick<PayFields, 'payword' | 'bindCardId'> }

/**
 * A page that takes money. It places `<PaymentViews :payment>`, or `<PayPopup :payment>` where the user chooses the pay mode in a sheet.
 * Its button calls `payment.onTap(() => …)`, whose function checks the page and ends in `payment.pay(mode)` or `payment.choose()`.
 */
export function usePayment(options: PaymentOptions) {
  const { amount, price, request, alwaysPassword, channelOf, onAccepted, successUrl, ...ways } = options
  const user = useUserStore()
  const { send, loseTrack, payable, toList, isInDoubt } = useSendOnce(options)
  const isTapped = ref(false)
  const isRunning = ref(false)
  const hasOrder = ref(false)
  const isChoosing = ref(false)
  /** What the user saw at the tap on a pay mode. Nothing else is taken, and the pop-ups name it. */
  const seen = ref<Amount>()
  /** What waits for the pay password. */
  const asking = shallowRef<Choice>()
  const { isLeaving, leave } = useLeaving()
  let isGone = false
  /** Taken at the first tap: when a response comes, the list of bank cards may still lie on top. */
  let ownPage: unknown
  let stopWatching = () => {}
  const isHere = () => !isGone && topPage() === ownPage
  const channel = useChannel({ isGone: () => isGone })

  const isPlaced = computed(() => hasOrder.value || isInDoubt.value)
  const isPaying = computed(() => isTapped.value || isRunning.value)

  onShow(() => void (hasOrder.value && !isPaying.value && !ways.onEnd && toList()))
  onScopeDispose(() => {
    isGone = true
    stopWatching()
  })

  /** Leads to how a payment ended, or tells the page around it. */
  const lead = (end: PayEnd, payment?: OpenPayment) => leadTo(end, payment, { ...ways, isHere: isHere(), onEnd: isGone ? undefined : ways.onEnd })

  async function isPriceAsSeen() {
    const now = price ? await behindMask(price()).catch((reason): undefined => void tellFailure(reason)) : amount()
    if (isGone || !isAmount(seen.value) || !isAmount(now))
      return false
    const isSame = decimal(now).eq(decimal(seen.value))
    if (!isSame)
      await $showModal({ content: $t('payment.priceChanged') + formatMoney(now), showCancel: false })
    return isSame
  }

  /** Runs the channel, and leads to what became of the payment. */
  async function follow(mode: PayMode, answer: PayResponse, accepted: OpenPayment) {
    const path = successUrl?.(answer.paycode ?? '')
    const payment: OpenPayment = { ...accepted, successPage: path && `/pages/${path}` }
    keepPayment(payment)
    stopWatching = watchOver(payment)
    try {
      const end = await channel.run({ payType: channelOf?.(mode) ?? mode.type, answer, payMoney: seen.value! }, payment)
      noteEnd(payment, end)
      hasOrder.value ||= end.state === 'unpaid' && end.reason === 'cash'
      if (end.state === 'paid')
        leave()
      lead(end, payment)
    }
    catch (reason) {
      // An error in our own code says nothing about a payment that the server has accepted
      console.error(reason)
      await loseTrack(payment)
    }
    finally {
      stopWatching()
    }
  }

  async function take({ mode, secrets }: Choice) {
    isChoosing.value = false
    if (!await mayPay(payable()) || !await isPriceAsSeen())
      return
    const outcome = await send(() => request({ payId: mode.id, fromType: 'app', ...secrets }, mode), mode)
    if (outcome.state === 'done') {
      hasOrder.value = !!ways.makesOrder
      onAccepted?.()
      await follow(mode, outcome.answer, outcome.payment)
    }
    else if (outcome.state === 'refused') {
      if (outcome.answer)
        lead(outcome)
      price?.().catch(() => {}) // what it was asked for may have changed
    }
  }

  /** Once there is an order, or may be one, nothing begins here any more: taps lead there. */
  function mayBegin() {
    if (isPlaced.value && !isLeaving())
      toList()
    return !isPlaced.value && !isLeaving()
  }

  /** One tap, one payment. */
  async function once(run: () => unknown) {
    ownPage ??= topPage()
    if (isRunning.value || !mayBegin())
      return
    isRunning.value = true
    try {
      await run()
    }
    finally {
      isRunning.value = false
    }
  }

  /** Nobody can type a pay password that they have not set. It may have been set on another phone since. */
  async function askPassword(choice: Choice) {
    const lacksOne = () => user.isLogin && !isSet(user.userInfo.isPayword)
    isChoosing.value = false
    if (lacksOne())
      await user.getUserInfo().catch(() => {})
    if (lacksOne())
      $goTo('/pages/public/setting/pay-pwd', { type: 1 })
    else
      asking.value = choice
  }

  /** The sheet waits beneath the list of cards. */
  function chooseCard(choice: Choice) {
    $goTo('/pages/systemPay/fastBankCard/index', { payId: choice.mode.id }, {
      SelectBankCard({ bindCardId }: QuickPayCard) {
        const withCard = { ...choice, secrets: { bindCardId } }
        once(() => alwaysPassword ? askPassword(withCard) : take(withCard))
      },
    })
  }

  /** Asks for what a mode needs, and pays with it. */
  function pay(mode: PayMode) {
    return once(() => {
      seen.value = amount()
      const next = isCode(mode.fastPayType, 2) ? chooseCard : mode.type === 'SYS' || alwaysPassword ? askPassword : take
      return next({ mode, secrets: {} })
    })
  }

  /** Pays with a mode whose password is known, or that needs none. */
  function payWith(mode: PayMode, payword?: string) {
    return once(() => {
      seen.value = amount()
      return take({ mode, secrets: { payword } })
    })
  }

  function confirmPassword(payword: string) {
    const choice = asking.value
    asking.value = undefined
    return choice && once(() => take({ ...choice, secrets: { ...choice.secrets, payword } }))
  }

  async function onTap(check: () => unknown) {
    if (isRunning.value)
      return channel.comeBack()
    if (isTapped.value || !mayBegin())
      return
    isTapped.value = true
    try {
      await check()
    }
    catch (reason) {
      tellFailure(reason)
    }
    finally {
      isTapped.value = false
    }
  }

  return reactive({
    /**
     * For the page's own button. While something is paid a tap sends nothing: it asks a user who was expected back from another app how it
     * went. Once there is an order, or may be one, it leads there.
     */
    onTap,
    pay,
    payWith,
    /** Opens the sheet of `<PayPopup>`. */
    choose: () => void (isChoosing.value = true),
    /** From the tap until the payment has ended: nothing that it was asked for may change. */
    isPaying,
    /** For the button: the same, but for the time that the user spends in another app. */
    isLoading: computed(() => isPaying.value && !channel.isAway.value),
    /** There is an order, or may be one: the button leads there. */
    isPlaced,
    amount: computed(() => amount() ?? undefined),
    /** For `<PaymentViews>` and `<PayPopup>`. */
    views: {
      sheet: computed(() => ({ 'visible': isChoosing.value, 'onUpdate:visible': (isOpen: boolean) => void (isChoosing.value = isOpen) })),
      amount: computed(() => seen.value ?? undefined),
      isAsking: channel.isAsking,
      password: computed(() => ({ show: !!asking.value, onConfirm: confirmPassword, onClose: () => void (asking.value = undefined) })),
      bankCode: channel.bankCode,
    },
  })
}

export type Payment = ReturnType<typeof usePayment>
