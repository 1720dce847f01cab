import type { Pricing } from './use-pricing'
import type { PayFields, PayMode, PayResponse } from '@/common/api/pay'
import { onHide, onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { getGoodsPayResult } from '@/common/api/pay'
import { $t } from '@/common/messages'
import { $goOn, $goTo } from '@/common/navigation'
import { usePay } from '@/common/payment'
import { forgetPayment, rememberPayment } from '@/common/payment/unsettled'
import { isLost } from '@/common/request'
import { settings } from '@/common/settings'
import { stored } from '@/common/storage'
import { $showModal, $toastApp } from '@/common/utils/feedback'
import { decimal } from '@/common/utils/money'

/** The list of the ways to pay, with the chosen one. */
export interface PayChoice { payMode: PayMode[], payItem?: PayMode, getPaymodeList: () => void }

interface Sources {
  pricing: Pricing
  payChoice: () => PayChoice | undefined
  /** The key of the text that says what is still missing; nothing when the order can be made. */
  missing: () => string | undefined
  /** Makes the order as it was priced. Resolves with a refusal that the shopper is told on a page of its own, and rejects with one that he has been told. */
  create: (pay: PayFields) => Promise<PayResponse>
  /** Where a paid order leads. */
  successPage: (paycode: string) => string
  /** A page around the checkout that wants to know how it went, and leads on itself. */
  host?: { paid: () => void, failed: (message: string) => void }
}

const toOrders = () => $goOn('/pages/order/index', { type: 1 })

/** Time that a page takes to open over this one. */
const opening = 500

/** From the tap on "pay" to what became of the order. Once there may be an order, no tap makes another. */
export function usePlacing({ pricing, payChoice, missing, create, successPage, host }: Sources) {
  /** perhaps: nobody answered. refused: there is no order, and its goods may have changed. */
  const placed = ref<'no' | 'yes' | 'perhaps' | 'refused'>('no')
  const mayExist = computed(() => placed.value === 'yes' || placed.value === 'perhaps')
  const isAskingPassword = ref(false)

  const pay = usePay({ fastBankCardCb: (mode, { bindCardId }) => payWithCard(mode, bindCardId) })

  /** Left in the middle of a payment: then the pay hook has the next word. */
  let leftPaying = false
  onHide(() => void (leftPaying = pay.isPaying.value))
  onShow(() => {
    if (placed.value === 'refused')
      startAgain()
    else if (mayExist.value && !leftPaying && !host)
      toOrders()
  })

  async function place(mode: PayMode, secrets: Pick<PayFields, 'payword' | 'bindCardId'> = {}) {
    const priced = pricing.priced.value
    if (!priced || !pricing.isPriced.value || mayExist.value)
      return
    placed.value = 'perhaps' // until somebody says otherwise
    rememberPayment('unanswered') // should the app be closed now, the next start asks the shopper to look at his orders
    const answer = await create({ payId: mode.id, fromType: 'app', ...secrets }).catch(giveUp)
    if (!answer)
      return
    forgetPayment()
    placed.value = answer.code === 200 ? 'yes' : 'refused'
    await follow(mode, answer, priced.order.payMoney)
  }

  async function giveUp(reason: unknown) {
    if (isLost(reason))
      return loseTrack()
    forgetPayment()
    placed.value = 'refused'
    if (stored.token.get()) // otherwise the login page is open
      startAgain()
  }

  /** There is no order, and its goods may have changed. */
  function startAgain() {
    placed.value = 'no'
    pricing.priceAnew()
  }

  /** The order may have been made. Only the list of orders can tell, so that is where the shopper looks next. */
  async function loseTrack() {
    const content = $t('checkout.lostOrder')
    if (host)
      return host.failed(content)
    await $showModal({ content, showCancel: false, confirmText: $t('order.查看订单') })
    forgetPayment()
    toOrders()
  }

  function tellFailure(message = '') {
    if (!host)
      return `order/error?msg=${encodeURIComponent(message)}`
    host.failed(message)
    return ''
  }

  function tellSuccess(paycode: string) {
    if (!host)
      return successPage(paycode)
    host.paid()
    return ''
  }

  async function follow(mode: PayMode, answer: PayResponse, payMoney: number) {
    try {
      await pay.systemPay({
        payType: mode.type,
        resolveData: answer,
        api: getGoodsPayResult,
        payParams: answer.data,
        payMoney,
        successUrl: tellSuccess,
        errorUrl: tellFailure,
        orderUrl: host ? undefined : 'order/index?type=1',
      })
    }
    catch (reason) {
      const path = tellFailure((reason as { msg?: string })?.msg)
      if (path)
        $goTo(`/pages/${path}`)
    }
  }

  /** Nothing is left to pay: no password of the shopper's is needed, only the word that app and server agreed on. */
  function placeForNothing() {
    const modes = payChoice()?.payMode ?? []
    const mode = modes.find(({ isDefault }) => isDefault === 'Y') ?? modes[0]
    if (!mode || !settings.zeroAmountPayWord)
      return $toastApp($t('order.平台暂未开放支付'))
    return place({ ...mode, type: 'SYS' }, { payword: settings.zeroAmountPayWord })
  }

  const submit = () => pay.payOnce(async () => {
    if (mayExist.value)
      return toOrders()
    if (pricing.state.value === 'failed')
      return void pricing.priceAnew()
    if (!pricing.isPriced.value)
      return
    const lack = missing()
    if (lack)
      return $toastApp($t(lack))
    const mode = payChoice()!.payItem!
    if (Number(mode.fastPayType) === 2) {
      pay.checkCardPay(mode)
      return new Promise(resolve => setTimeout(resolve, opening))
    }
    if (!decimal(pricing.priced.value!.order.payMoney).gt(0))
      return placeForNothing()
    if (mode.type === 'SYS')
      isAskingPassword.value = true
    else
      await place(mode)
  })

  function payWithCard(mode: PayMode, bindCardId: string) {
    return pay.payOnce(() => place(mode, { bindCardId }))
  }

  function confirmPassword(payword: string) {
    isAskingPassword.value = false
    return pay.payOnce(() => place(payChoice()!.payItem!, { payword }))
  }

  return { pay, mayExist, isAskingPassword, submit, confirmPassword, keepPassword: () => void (isAskingPassword.value = false) }
}

export type Placing = ReturnType<typeof usePlacing>
