import type { Pricing } from './use-pricing'
import type { PayFields, PayMode, PayResponse } from '@/common/api/pay'
import type { PagePath } from '@/common/navigation'
import { $t } from '@/common/messages'
import { answerOpener } from '@/common/navigation/opener'
import { usePayment } from '@/common/payment'
import { settings } from '@/common/settings'
import { isCode } from '@/common/utils/code'
import { $toastApp } from '@/common/utils/feedback'
import { decimal } from '@/common/utils/money'

/** The list of the ways to pay, with the chosen one. */
export interface PayChoice { payMode: PayMode[], payItem?: PayMode, getPaymodeList: () => void }

interface Sources {
  pricing: Pricing
  payChoice: () => PayChoice | undefined
  /** The key of the text that says what is still missing; nothing when the order can be made. */
  missing: () => string | undefined
  /** Makes the order as it was priced. */
  create: (pay: PayFields) => Promise<PayResponse>
  /** Where a paid order leads. */
  successPage: (paycode: string) => PagePath
  /** Goes on in place of any page. */
  onEnd?: (message?: string) => void
}

/** From the tap on "pay" to what became of the order. */
export function usePlaceOrder({ pricing, payChoice, missing, create, successPage, onEnd }: Sources) {
  const payment = usePayment({
    status: 'goods',
    makesOrder: true,
    list: '/pages/order/index', // all orders: one that was paid from the balance is never among the unpaid
    amount: () => pricing.isPriced.value ? pricing.priced.value?.order.payMoney : undefined,
    price: async () => await pricing.priceAnew() ? pricing.priced.value?.order.payMoney : undefined,
    request: create,
    onAccepted: () => answerOpener('ordered', true),
    successUrl: onEnd ? undefined : successPage,
    onEnd,
    orderUrl: 'order/index?type=1',
  })

  /** Nothing is left to pay: no password of the user's is needed, only the word that app and server agreed on. */
  function placeForNothing() {
    const modes = payChoice()?.payMode ?? []
    const mode = modes.find(({ isDefault }) => isDefault === 'Y') ?? modes[0]
    if (!mode || !settings.zeroAmountPayWord)
      return $toastApp($t('order.平台暂未开放支付'))
    // Whatever else was deducted has paid, and not the account of this mode
    return payment.payWith({ ...mode, type: 'SYS', strategy: undefined }, settings.zeroAmountPayWord)
  }

  const submit = () => payment.onTap(() => {
    if (pricing.state.value === 'failed')
      return pricing.priceAnew()
    if (!pricing.isPriced.value)
      return
    const lack = missing()
    if (lack)
      return $toastApp($t(lack))
    const mode = payChoice()!.payItem!
    const isFree = decimal(payment.amount).eq(0) && !isCode(mode?.fastPayType, 2)
    return isFree ? placeForNothing() : payment.pay(mode)
  })

  return { payment, submit }
}

export type PlaceOrder = ReturnType<typeof usePlaceOrder>
