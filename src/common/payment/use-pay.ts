import type { PayStep } from './next-step'
import type { SystemPayOptions } from './types'
import type { AcceptedPayment } from './use-settlement'
import type { PayMode, PayResponse } from '@/common/api/pay'
import type { QuickPayCard } from '@/common/api/quick-pay-cards'
import type { PayResult } from '@/common/platform/payment'
import { computed, onScopeDispose, ref, watch } from 'vue'
import { $t } from '@/common/messages'
import { $back, $goOn, $goRedirectTo, $goTo } from '@/common/navigation'
import { topPage } from '@/common/navigation/top-page'
import { cashierPluginPay, launchMiniProgram, openPayPage, platformPay } from '@/common/platform/payment'
import { gatewayForm } from './card-gateway'
import { fieldOf, nextStep, payParamsOf } from './next-step'
import { leavingMs, resultPages } from './result-navigation'
import { showMask, useSettlement } from './use-settlement'
import { useSmsConfirmation } from './use-sms-confirmation'

/** Steps during which the system may kill the app. */
const leavesApp = ({ kind }: PayStep) => ['sheet', 'cashier', 'sms', 'billing', 'page', 'miniProgram', 'outside'].includes(kind)

const needsShopper = (step: PayStep) => leavesApp(step) || step.kind === 'transfer'

/** Where payments lead that go on outside, with nothing to come back to. */
const leave = { orders: () => $goOn('/pages/order/index'), back: () => $back() }

/**
 * Pays for whatever a page has created, and leads to what became of it. Pages take `usePayment`, which sends
 * their request once and then comes here.
 */
export function usePay({ fastBankCardCb }: { fastBankCardCb?: (mode: PayMode, card: QuickPayCard) => void } = {}) {
  const isCreating = ref(false)
  const isRunning = ref(false)
  const { payLoading, isSettling, settle, settleOutside, settleOnReturn, askOnReturn, comeBack } = useSettlement()
  const { commonViewParam, waitForCode, confirmCommonView, closeCommonView } = useSmsConfirmation()
  let freeAt = 0
  let isGone = false
  /** Taken at the first tap: when a response comes, the list of bank cards may still lie on top. */
  let ownPage: unknown
  onScopeDispose(() => isGone = true)

  /** One tap, one payment: runs what creates and pays, and drops every tap until that has settled. */
  async function payOnce(createAndPay: () => Promise<unknown>) {
    ownPage ??= topPage()
    if (isCreating.value || Date.now() < freeAt)
      return
    if (isSettling.value)
      return comeBack()
    isCreating.value = true
    try {
      await createAndPay()
    }
    finally {
      isCreating.value = false
    }
  }

  /** Runs the channel of an accepted payment. What follows when it was made outside goes on by itself. */
  async function systemPay(options: SystemPayOptions) {
    const { api, payType, resolveData, orderIdKey = 'paycode' } = options
    const page = ownPage ?? topPage()
    const results = resultPages(options, { isHere: () => !isGone && topPage() === page, onPaid: () => freeAt = Date.now() + leavingMs })
    const paycode = fieldOf(resolveData, orderIdKey)
    // Nobody can ask for a payment without a code: that says nothing about it
    const payment: AcceptedPayment = { paycode, results, ask: api && (async () => paycode ? api(paycode) : {} as PayResponse) }

    const follow = (result: PayResult) => result === 'made' || result === 'unclear' ? void settle(payment) : results.toOrder(result)

    async function goOutside(then: 'ask' | keyof typeof leave, open: () => Promise<boolean>) {
      if (then === 'ask')
        return settleOutside(payment, open)
      return await open() ? leave[then]() : results.toOrder('unopened')
    }

    const run: { [Kind in PayStep['kind']]: (step: Extract<PayStep, { kind: Kind }>) => unknown } = {
      settled: () => results.toSuccess({ noPay: true }),
      refused: ({ message }) => results.toError({ state: 'refused', message }),
      unreadable: () => Promise.reject({ msg: $t('payment.unreadable') }), // eslint-disable-line prefer-promise-reject-errors
      impossible: () => results.toOrder('refused'),
      nothing: () => {},
      transfer: ({ code }) => $goRedirectTo('/pages/offlinePay', { code }),
      sheet: async () => follow(await platformPay({ payType, payParams: payParamsOf(options) })),
      cashier: async () => {
        showMask()
        follow(await cashierPluginPay({ payParams: resolveData.data }))
      },
      sms: async () => {
        await waitForCode(payment)
        settle(payment)
      },
      billing: ({ gateway }) => {
        gatewayForm.set(gateway)
        askOnReturn(payment)
        $goTo('/pages/systemPay/cybersource/index')
      },
      page: ({ url, then }) => goOutside(then, () => openPayPage(url)),
      miniProgram: ({ then, ...program }) => goOutside(then, () => launchMiniProgram(program)),
      outside: () => settleOnReturn(payment),
    }
    const step = nextStep(options)
    if (isGone && needsShopper(step))
      return results.toOrder('kept') // they went back before the response: nothing opens over the page that they are on now
    if (api && leavesApp(step))
      results.remember()
    isRunning.value = true
    try {
      await run[step.kind](step as never)
    }
    finally {
      isRunning.value = false
    }
  }

  /** Has a bound card chosen first, for modes that need one. */
  function checkCardPay(mode: PayMode) {
    $goTo('/pages/systemPay/fastBankCard/index', { payId: mode.id }, {
      SelectBankCard(card: QuickPayCard) {
        const pay = () => fastBankCardCb?.(mode, card)
        if (isCreating.value)
          watch(isCreating, pay, { once: true }) // a fast user: the tap that opened the list is still being handled
        else
          pay()
      },
    })
  }

  return {
    payLoading,
    /** True from the tap until the payment has settled. */
    isPaying: computed(() => isCreating.value || isSettling.value),
    /** While its channel runs, and while its status is asked for. */
    isSettling: computed(() => isRunning.value || isSettling.value),
    payOnce,
    systemPay,
    commonViewParam,
    confirmCommonView,
    closeCommonView,
    checkCardPay,
  }
}
