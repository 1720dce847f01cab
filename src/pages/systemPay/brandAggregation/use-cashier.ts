import type { ModeChoice } from './cashier'
import type { BrandDeduction, BrandPayMode } from '@/common/api/partner-brands'
import { computed, shallowRef, watch } from 'vue'
import { brandOrderOperations, getBrandDeductionList, getBrandPayModeList } from '@/common/api/partner-brands'
import { useLoad, useRecord } from '@/common/hooks/use-load'
import { partnerOrdersPage } from '@/common/partner-brands/links'
import { usePayment } from '@/common/payment'
import { $toastApp } from '@/common/utils/feedback'
import { withQuery } from '@/common/utils/query'
import { amountsOf, missingChoice } from './cashier'

export interface CashierQuery { orderNo: string, name: string, moduleKey: string, orderType: string }

/** Pays an order that stands on a partner's side. */
export function useCashier({ orderNo, name, moduleKey, orderType }: Partial<CashierQuery>) {
  const operations = brandOrderOperations(name, orderType)

  const { record: modes, page: modesState } = useRecord(getBrandPayModeList)
  async function readOrder() {
    const data = (await operations?.getOrderInfo({ orderNo, type: operations.type }))?.data
    return data?.orderInfo ?? data
  }
  const { data: order, page: orderState, load: loadOrder } = useLoad(readOrder)
  const { record: offers, load: loadOffers } = useRecord(() => getBrandDeductionList(order.value?.convertUnitMoney), { when: 'asked' })
  watch(order, loadOffers, { once: true })

  const offer = shallowRef<BrandDeduction>()
  const choice = shallowRef<ModeChoice>({})
  const isSingle = computed(() => Number(modes.value?.payType) === 1)
  const amounts = computed(() => amountsOf(order.value, offer.value))

  const payment = usePayment({
    status: 'goods',
    list: partnerOrdersPage(moduleKey),
    paysFor: () => ({ subject: `partner order ${orderNo}` }),
    amount: () => amounts.value.due,
    async price() {
      order.value = await readOrder() ?? undefined
      return amounts.value.due
    },
    request: ({ payId, fromType, payword }) =>
      operations!.pay({ payId, fromType, payPassword: payword, orderNo, deductionStrategy: offer.value?.strategy, mouduleKey: moduleKey, type: operations!.type }),
    // A combined payment names the platform's mode, and the provider's channel collects the rest
    channelOf: mode => (choice.value.provider ?? mode).type,
    isCombined: () => !!(choice.value.platform && choice.value.provider),
    successUrl: id => withQuery('tools/brandAggregation/success', { id, name, code: moduleKey }),
  })

  // What a payment under way was made with stays on screen
  function toggleOffer(tapped: BrandDeduction) {
    if (!payment.isPaying)
      offer.value = offer.value === tapped ? undefined : tapped
  }

  function choose(side: keyof ModeChoice, mode: BrandPayMode) {
    if (!payment.isPaying)
      choice.value = { ...isSingle.value ? {} : choice.value, [side]: mode }
  }

  const submit = () => payment.onTap(() => {
    if (!modes.value)
      return
    const missing = missingChoice(choice.value, isSingle.value)
    if (missing)
      return $toastApp(missing)
    if (operations && amounts.value.due === undefined)
      return loadOrder()
    const { id, type, name, icon } = (choice.value.platform ?? choice.value.provider)!
    return payment.pay({ id, type, name, icon }) // nothing else of the mode: these requests take no bank card
  })

  return { modes, modesState, order, orderState, offers, offer, choice, isSingle, amounts, payment, toggleOffer, choose, submit }
}
