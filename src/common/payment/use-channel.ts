import type { AcceptedPayment, PayStep } from './next-step'
import type { OpenPayment } from './open-payments'
import type { PayStatus } from './status'
import type { PayResult } from '@/common/platform/payment'
import { computed, ref } from 'vue'
import { $t } from '@/common/messages'
import { $back, $goOn, $goRedirectTo, $goTo } from '@/common/navigation'
import { cashierPluginPay, launchMiniProgram, openPayPage, platformPay } from '@/common/platform/payment'
import { stored } from '@/common/storage'
import { $showModal } from '@/common/utils/feedback'
import { hideMask, showMask } from '@/common/utils/loading-mask'
import { wait } from '@/common/utils/wait'
import { gatewayForm } from './card-gateway'
import { nextStep } from './next-step'
import { askOnce, waitForPayment } from './status'
import { useBankCode } from './use-bank-code'
import { useReturn } from './use-return'

/** How a payment ended, as far as its page can know. */
export type PayEnd
  = | { state: Exclude<PayStatus['state'], 'loggedOut'>, message?: string }
    /** The provider took no order, so there is nothing that could be paid. */
    | { state: 'declined', message: string }
    /** Given up, or never begun. The reason is the key of its text; an app that could not be opened has been reported. */
    | { state: 'unpaid', reason: 'cancelled' | 'refused' | 'kept' | 'cash' | 'unopened' }
    /** The user has been shown where to transfer the money. */
    | { state: 'transfer' }
    /** It goes on elsewhere. `isTold`: the user says that it is not done yet. */
    | { state: 'elsewhere', isTold?: boolean }

type Run<Step> = (step: Step, payment: OpenPayment, accepted: AcceptedPayment) => PayEnd | Promise<PayEnd>

/** Time to switch to another app by hand. */
const switchingMs = 1500

/** Runs the channel of an accepted payment, and finds out what became of it. */
export function useChannel({ isGone }: { isGone: () => boolean }) {
  const isAsking = ref(false)
  const { isAway, isShown, userIsBack, comeBack, comeBackUnlessLeft } = useReturn()
  const bankCode = useBankCode()

  async function settle(payment: OpenPayment): Promise<PayEnd> {
    isAsking.value = true
    const { state, message } = await waitForPayment(payment)
    isAsking.value = false
    if (state !== 'loggedOut')
      return { state, message }
    if (!isShown() || !stored.token.get()) // a quick user is back from the login page already
      await userIsBack()
    return stored.token.get() ? settle(payment) : { state: 'elsewhere' }
  }

  /** That nothing was paid is believed only when the server doesn't know better. */
  async function unlessPaid(payment: OpenPayment, reason: 'cancelled' | 'refused' | 'cash'): Promise<PayEnd> {
    const { state } = await askOnce(payment)
    return state === 'paid' ? { state } : { state: 'unpaid', reason }
  }

  async function follow(payment: OpenPayment, result: PayResult): Promise<PayEnd> {
    if (result === 'unopened')
      return { state: 'unpaid', reason: result }
    return result === 'made' || result === 'unclear' ? settle(payment) : unlessPaid(payment, result)
  }

  async function askUser(payment: OpenPayment): Promise<PayEnd> {
    hideMask() // in a browser the mask may lie over the dialog
    return await $showModal({ content: $t('classify.是否支付成功') }) ? settle(payment) : { state: 'elsewhere', isTold: true }
  }

  /** Sends the user to another app or page. The mask stays until they are back to say how it went. */
  async function payOutside(payment: OpenPayment, then: 'ask' | 'orders' | 'back', open: () => Promise<boolean>): Promise<PayEnd> {
    const back = then === 'ask' ? userIsBack() : undefined
    if (back)
      showMask()
    if (!await open()) {
      hideMask()
      comeBack()
      return { state: 'unpaid', reason: 'unopened' }
    }
    if (!back) {
      then === 'orders' ? $goOn('/pages/order/index') : $back()
      return { state: 'elsewhere' }
    }
    comeBackUnlessLeft(3000)
    await back
    return askUser(payment)
  }

  const steps: { [Kind in PayStep['kind']]: Run<Extract<PayStep, { kind: Kind }>> } = {
    settled: (_, __, { answer }) => ({ state: 'paid', message: answer.msg }),
    cash: (_, payment) => unlessPaid(payment, 'cash'),
    declined: ({ message }) => ({ state: 'declined', message }),
    impossible: () => ({ state: 'unpaid', reason: 'refused' }),
    transfer({ code }) {
      $goRedirectTo('/pages/offlinePay', { code })
      return { state: 'transfer' }
    },
    sheet: async ({ payType }, payment, { answer }) => follow(payment, await platformPay({ payType, payParams: answer.data })),
    async cashier(_, payment, { answer }) {
      showMask()
      return follow(payment, await cashierPluginPay({ payParams: answer.data }))
    },
    async bankCode(_, payment) {
      const code = await bankCode.askForCode(payment)
      if (code === 'none')
        return { state: 'unpaid', reason: 'cancelled' }
      const end = await settle(payment)
      // A bank may have taken the code that the server refused: not given up, so the next attempt asks first
      return code === 'refused' && end.state === 'pending' ? { state: 'refused', message: '' } : end
    },
    async billing({ gateway }, payment) {
      gatewayForm.set(gateway)
      const back = userIsBack()
      $goTo('/pages/systemPay/cybersource/index')
      await back
      return askUser(payment)
    },
    page: ({ url, then }, payment) => payOutside(payment, then, () => openPayPage(url)),
    miniProgram: ({ appId, path, then }, payment) => payOutside(payment, then, () => launchMiniProgram({ appId, path })),
    async outside(_, payment) {
      await wait(switchingMs)
      await userIsBack()
      return askUser(payment)
    },
  }

  async function run(accepted: AcceptedPayment, payment: OpenPayment): Promise<PayEnd> {
    const step = nextStep(accepted)
    if (isGone() && !['settled', 'cash', 'declined'].includes(step.kind))
      return { state: 'unpaid', reason: 'kept' } // the user went back before the response: nothing opens over the page that they are on now
    return steps[step.kind](step as never, payment, accepted)
  }

  return {
    run,
    isAsking,
    isAway,
    comeBack,
    bankCode: computed(() => ({ show: bankCode.isShown.value, onConfirm: bankCode.confirm, onCancel: bankCode.close })),
  }
}
