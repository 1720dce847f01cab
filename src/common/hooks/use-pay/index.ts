import type { PayStep } from './next-step'
import type { SystemPayOptions } from './types'
import type { PayMode } from '@/common/api/pay'
import type { PayResult } from '@/common/platform/payment'
import { computed, ref, watch } from 'vue'
import { $t } from '@/common/messages'
import { cashierPluginPay, launchMiniProgram, openPayPage, platformPay } from '@/common/platform/payment'
import { $showModal } from '@/common/utils/feedback'
import { $back, $goRedirectTo, $goTo } from '@/common/utils/navigation'
import { leadOn } from './lead'
import { fieldOf, nextStep, payParamsOf } from './next-step'
import { settlePayment } from './poll'
import { forgetPayment, rememberPayment } from './unsettled'
import { useReturn } from './use-return'
import { useSmsConfirmation } from './use-sms-confirmation'

export { pollPayResult } from './poll'
export type { SystemPayOptions } from './types'

interface QuickPayCard { bindCardId: string }

const topPage = () => getCurrentPages().slice(-1)[0]

const showMask = () => uni.showLoading({ title: 'loading...', mask: true })

/** Where payments lead that go on outside, with nothing to come back to. */
const leave = { orders: () => $goRedirectTo('/pages/order/index'), back: () => $back() }

/**
 * Pays for whatever a page has created, and leads to what became of it. One instance for each page that takes money; the
 * page also places `<common-view>`, and shows a loading state while `payLoading` is set.
 */
export function usePay({ fastBankCardCb }: { fastBankCardCb?: (mode: PayMode, card: QuickPayCard) => void } = {}) {
  const payLoading = ref(false)
  const isCreating = ref(false)
  const { commonViewParam, waitForCode, confirmCommonView, closeCommonView } = useSmsConfirmation()
  const { waiting, onReturn, comeBack, comeBackUnlessLeft } = useReturn()

  /** One tap, one payment: runs what creates and pays, and drops every tap until that has settled. */
  async function payOnce(createAndPay: () => Promise<unknown>) {
    if (isCreating.value || payLoading.value)
      return
    if (waiting.value)
      return comeBack()
    isCreating.value = true
    try {
      await createAndPay()
    }
    finally {
      isCreating.value = false
    }
  }

  async function systemPay(options: SystemPayOptions) {
    const { api, resolveData, orderIdKey = 'paycode' } = options
    const page = topPage()
    const lead = leadOn(options, () => topPage() === page)
    const paycode = fieldOf(resolveData, orderIdKey)

    /** Finds out what became of a payment that may have been made. */
    async function settle() {
      if (!api)
        return
      payLoading.value = true
      const outcome = await settlePayment(() => api(paycode))
      payLoading.value = false
      if (outcome.state === 'paid')
        lead.toSuccess(outcome.answer)
      else if (outcome.state === 'loggedOut')
        onReturn(() => uni.getStorageSync('token') && settle()) // from the login page
      else
        lead.toError(outcome)
    }

    const follow = (result: PayResult) => result === 'made' || result === 'unclear' ? void settle() : lead.toOrder(result)

    async function askWhetherPaid() {
      const isPaid = await $showModal({ content: $t('classify.是否支付成功') })
      uni.hideLoading()
      if (isPaid)
        settle()
      else
        forgetPayment()
    }

    /** The mask stays until the shopper is back and has said how it went. */
    async function payOutside(open: () => Promise<boolean>) {
      showMask()
      onReturn(askWhetherPaid)
      if (await open())
        return comeBackUnlessLeft(3000)
      onReturn()
      uni.hideLoading()
      lead.toOrder('refused')
    }

    const run: { [Kind in PayStep['kind']]: (step: Extract<PayStep, { kind: Kind }>) => unknown } = {
      settled: () => lead.toSuccess({ noPay: true }),
      refused: ({ message }) => lead.toError({ state: 'refused', message }),
      unreadable: () => Promise.reject({ msg: $t('payment.unreadable') }), // eslint-disable-line prefer-promise-reject-errors
      transfer: ({ code }) => $goRedirectTo('/pages/offlinePay', { code }),
      sheet: async () => follow(await platformPay({ payType: options.payType, payParams: payParamsOf(options) })),
      cashier: async () => {
        showMask()
        follow(await cashierPluginPay({ payParams: resolveData.data }))
      },
      sms: async () => {
        await waitForCode({ merOrderNo: paycode, isPaid: async () => !!api && api(paycode).then(({ code }) => code === 200, () => false) })
        settle()
      },
      page: ({ address, then }) => then === 'ask' ? payOutside(() => openPayPage(address)) : openPayPage(address).then(leave[then]),
      miniProgram: ({ then, ...program }) => then === 'ask' ? payOutside(() => launchMiniProgram(program)) : launchMiniProgram(program).then(leave[then]),
      outside: () => void setTimeout(() => onReturn(askWhetherPaid), 1500),
      nothing: () => {},
      impossible: () => lead.toOrder('refused'),
    }
    const step = nextStep(options)
    if (api && ['sheet', 'cashier', 'sms', 'page', 'miniProgram'].includes(step.kind))
      rememberPayment(paycode)
    await run[step.kind](step as never)
  }

  /** Has a bound card chosen first, for modes that need one. */
  function checkCardPay(mode: PayMode) {
    $goTo('/pages/systemPay/fastBankCard/index', { payId: mode.id }, {
      SelectBankCard(card: QuickPayCard) {
        const pay = () => fastBankCardCb?.(mode, card)
        if (isCreating.value)
          watch(isCreating, pay, { once: true }) // a quick hand: the tap that led there has not ended yet
        else
          pay()
      },
    })
  }

  return {
    payLoading,
    /** True from the tap until the payment has settled. */
    isPaying: computed(() => isCreating.value || payLoading.value || !!waiting.value),
    payOnce,
    systemPay,
    commonViewParam,
    confirmCommonView,
    closeCommonView,
    checkCardPay,
  }
}
