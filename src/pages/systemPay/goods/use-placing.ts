import type { Pricing } from './use-pricing'
import type { PayFields, PayMode, PayResponse } from '@/common/api/pay'
import type { Submission } from '@/common/checkout'
import { onHide, onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { createOrder } from '@/common/api/checkout'
import { getGoodsPayResult } from '@/common/api/pay'
import { chosenCoupons, deductionMap, deductionText, joinIds, missingIn, orderFields } from '@/common/checkout'
import { usePay } from '@/common/hooks/use-pay'
import { forgetPayment, rememberPayment } from '@/common/hooks/use-pay/unsettled'
import { $t } from '@/common/messages'
import { isLost } from '@/common/request'
import { settings } from '@/common/settings'
import { useShoppingCartStore } from '@/common/stores'
import { $showModal, $toastApp } from '@/common/utils/feedback'
import { decimal } from '@/common/utils/money'
import { $goRedirectTo, $goTo } from '@/common/utils/navigation'
import { forgetShareCode } from './use-share-code'

interface Sources {
  pricing: Pricing
  submission: () => Submission & { payMode?: PayMode }
  /** The ways to pay that are offered. */
  payModes: () => PayMode[]
  /** A page around the checkout that wants to know how it went, and leads on itself. */
  host?: { paid: () => void, failed: (message: string) => void }
}

const toOrders = () => $goRedirectTo('/pages/order/index', { type: 1 })

/** Time that a page takes to open over this one. */
const opening = 500

/** From the tap on "pay" to what became of the order. Once there may be an order, no tap makes another. */
export function usePlacing({ pricing, submission, payModes, host }: Sources) {
  /** perhaps: nobody answered. refused: there is no order, and its goods may have changed. */
  const placed = ref<'no' | 'yes' | 'perhaps' | 'refused'>('no')
  const mayExist = computed(() => placed.value === 'yes' || placed.value === 'perhaps')
  const isAskingPassword = ref(false)

  const pay = usePay({ fastBankCardCb: (mode, { bindCardId }) => payWithCard(mode, bindCardId) })

  /** Left in the middle of a payment: then the pay hook has the next word. */
  let leftPaying = false
  onHide(() => void (leftPaying = pay.isPaying.value))
  onShow(() => {
    if (placed.value === 'refused') {
      placed.value = 'no'
      pricing.priceAnew()
    }
    else if (mayExist.value && !leftPaying && !host) {
      toOrders()
    }
  })

  async function place(mode: PayMode, secrets: Pick<PayFields, 'payword' | 'bindCardId'> = {}) {
    const priced = pricing.priced.value
    if (!priced || !pricing.isPriced.value || mayExist.value)
      return
    const { share, order } = priced
    const fields = orderFields(submission(), {
      couponId: joinIds([share?.couponId, ...Object.values(chosenCoupons(priced))]),
      couponShareCode: share?.code,
      deductionStrategy: deductionText(deductionMap(order)),
    }, { payId: mode.id, fromType: 'app', ...secrets })

    placed.value = 'perhaps' // until somebody says otherwise
    rememberPayment('unanswered') // should the app be closed now, the next start asks the shopper to look at his orders
    const answer = await createOrder(fields).catch(reason => reason)
    if (isLost(answer))
      return loseTrack()
    forgetPayment()
    placed.value = answer.code === 200 ? 'yes' : 'refused'
    if (String(fields.type) === '2')
      useShoppingCartStore().getCart()
    if (mayExist.value)
      forgetShareCode()
    if (uni.getStorageSync('token')) // otherwise the login page is open
      await follow(mode, answer, order.payMoney)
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
      return `order/success?type=4&id=${paycode}`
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
    const modes = payModes()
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
    const present = submission()
    const missing = missingIn(present)
    if (missing)
      return $toastApp($t(missing))
    const mode = present.payMode!
    if (Number(mode.fastPayType) === 2) {
      pay.checkCardPay(mode)
      return new Promise(resolve => setTimeout(resolve, opening))
    }
    if (!decimal(present.preview.payMoney).gt(0))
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
    return pay.payOnce(() => place(submission().payMode!, { payword }))
  }

  return { pay, mayExist, isAskingPassword, submit, confirmPassword }
}
