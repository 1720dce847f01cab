import type { OrderCoupon, OrderPreview, PriceChoices, PricedOrder } from '@/common/api/checkout'
import type { DeductionMap } from '@/common/checkout'
import { computed, ref, shallowRef } from 'vue'
import { chosenCoupons, deductionMap, deductionText, joinIds } from '@/common/checkout'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { $t } from '@/common/messages'
import { isLost } from '@/common/request'
import { $toastApp } from '@/common/utils/feedback'
import { parseJson } from '@/common/utils/json'
import { latestOnly } from '@/common/utils/latest-only'
import { isAmount } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'

/** How the goods go, and where to. */
interface Route { way: number, receivedId?: string | number }

/** A code that a friend passed on, and the coupon that it is good for. */
export interface Share { code: string, couponId?: string | number }

interface Choices {
  /** Ids by list, the platform's under "". The shop chooses when nothing is said. */
  coupons?: Record<string, OrderCoupon['id'] | undefined>
  deductions: DeductionMap
  share?: Share
}

/** The shop's side of a price. */
interface PriceList {
  /** What the goods cost when they go this way. */
  preview: (fields: { receivingType: number, receivedId?: string | number, couponShareCode?: string }) => Promise<{ data: OrderPreview }>
  /** What a preview costs with the buyer's choices. */
  price: (preview: string, choices: PriceChoices) => Promise<{ data: PricedOrder }>
}

/** An order with its price, and what the price was made for. */
export type Priced = PricedOrder & Route & { share?: Share }

/**
 * Asks what the order costs, again after every change. A response counts only when nothing has changed since it was requested
 * for: while `state` is "priced", the amount on screen is the one of the present choices.
 */
export function usePricing(shop: PriceList, route: () => Route) {
  const priced = shallowRef<Priced>()
  const state = ref<'pricing' | 'priced' | 'failed'>('pricing')
  const failure = ref('')
  /** Number of the request whose response counts. */
  const nextRequest = latestOnly()
  const retryOnReturn = useRetryOnReturn(() => state.value === 'failed', priceAnew)
  /** The goods on their present route, as the server described them; empty until it has. */
  let preview = ''
  let pricedPreview = ''
  let kept: Choices = { deductions: {} }
  let wanted = kept

  async function ask(isLatest: () => boolean): Promise<Priced | undefined> {
    const { way, receivedId } = route()
    const { coupons, deductions, share } = wanted
    if (!preview) {
      const { data } = await shop.preview({ receivingType: way, receivedId, couponShareCode: share?.code })
      if (!isLatest())
        return
      preview = JSON.stringify(data)
    }
    const { data } = await shop.price(preview, {
      couponId: joinIds([...Object.values(coupons ?? {}), share?.couponId]),
      couponShareCode: share?.code,
      deductionStrategy: deductionText(deductions),
    })
    if (!isAmount(data?.order?.payMoney)) // or the order would pass for a free one
      throw new Error('The order has no price')
    const orderVos = recordsOf(data.order.orderVos).map(group => ({ ...group, deputys: recordsOf(group.deputys) }))
    // A price need not repeat what the order can choose from
    const deliveryModes = parseJson<OrderPreview>(preview)?.deliveryModes ?? priced.value?.order.deliveryModes
    const deduction = data.deduction ?? priced.value?.deduction
    return isLatest() ? { ...data, order: { ...data.order, orderVos, deliveryModes }, deduction, way, receivedId, share } : undefined
  }

  /** Resolves with whether the present choices have their price now. */
  async function price() {
    const isLatest = nextRequest()
    state.value = 'pricing'
    try {
      const response = await ask(isLatest)
      if (!response)
        return false
      priced.value = response
      pricedPreview = preview
      // The server has the last word
      kept = wanted = { ...wanted, coupons: wanted.coupons && chosenCoupons(response), deductions: deductionMap(response.order) }
      state.value = 'priced'
      return true
    }
    catch (reason) {
      if (isLatest())
        fail(reason)
      return false
    }
  }

  /** A choice that could not be priced is not made, and the former price holds. A new route has no former price. */
  function fail(reason: unknown) {
    failure.value = (!isLost(reason) && (reason as { msg?: string }).msg) || $t('app.lost')
    wanted = kept
    state.value = preview && preview === pricedPreview ? 'priced' : 'failed'
    if (priced.value)
      $toastApp(failure.value)
    retryOnReturn(reason)
  }

  /** The goods go elsewhere or another way, or may have changed themselves. */
  function priceAnew() {
    preview = ''
    return price()
  }

  function choose(change: Partial<Choices>) {
    wanted = { ...wanted, ...change }
    return price()
  }

  /** The coupons on screen, whoever chose them. They stay when one more joins them. */
  const shownCoupons = () => wanted.coupons ?? (priced.value && chosenCoupons(priced.value))

  /** A request without any coupon leaves the choice to the shop, which may take the one that was just declined. */
  async function chooseCoupon(list: string, coupon?: OrderCoupon) {
    if (await choose({ coupons: { ...shownCoupons(), [list]: coupon?.id } }) && !coupon && chosenCoupons(priced.value!)[list])
      $toastApp($t('checkout.couponKept'))
  }

  return {
    priced,
    state,
    failure,
    isPriced: computed(() => state.value === 'priced'),
    price,
    priceAnew,
    chooseCoupon,
    chooseDeductions: (change: DeductionMap) => choose({ deductions: { ...wanted.deductions, ...change } }),
    chooseShare: (share?: Share) => choose({ share, coupons: shownCoupons() }),
    /** Takes a code along into the first price. */
    startWith: (share?: Share) => void (kept = wanted = { ...wanted, share }),
  }
}

export type Pricing = ReturnType<typeof usePricing>
