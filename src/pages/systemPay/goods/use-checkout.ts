import type { PayChoice } from './use-place-order'
import type { ReceivingAddress } from '@/common/api/address'
import type { OrderGroup, OrderLine, PurchaseQuery } from '@/common/api/checkout'
import type { PayFields } from '@/common/api/pay'
import type { Submission } from '@/common/checkout'
import { computed, reactive, ref, watch } from 'vue'
import { createOrder, getTokenPrice, previewOrder, queryOrderActivity } from '@/common/api/checkout'
import { chosenCoupons, deductionMap, deductionText, goesToAddress, isExchangeArea, joinIds, missingIn, modesFor, needsOf, orderFields, splitLines, wayOf, ways } from '@/common/checkout'
import { useRecord } from '@/common/hooks/use-load'
import { useShoppingCartStore, useUserStore } from '@/common/stores'
import { useAddress } from './use-address'
import { useDelivery } from './use-delivery'
import { usePlaceOrder } from './use-place-order'
import { usePricing } from './use-pricing'
import { useRefreshOnReturn } from './use-refresh-on-return'
import { forgetShareCode, useShareCode } from './use-share-code'

/** What the page was opened for. */
export interface CheckoutQuery extends PurchaseQuery {
  /** Delivery code: "2", "3", "4", "5" or "6". */
  receivingType?: string | number
  storeType?: string | number
  isTrace?: string
  /** Id of the address to start with. */
  aId?: string
}

/** The page that a checkout stands in, where that is not its own. */
export interface CheckoutHost {
  /** Has the shopper choose an address, and hands it to `takeAddress`. */
  selectAddress: () => void
  /** Goes on after the payment. Without a message it is paid. */
  onEnd: (message?: string) => void
}

/** From goods that somebody wants to an order that they pay. */
export function useCheckout(query: CheckoutQuery, payChoice: () => PayChoice | undefined, host?: CheckoutHost) {
  const { type, skuId, qty, basketIds, buys, liveUserId, liveCode, bsid, subareaId } = query
  const purchase: PurchaseQuery = { type, skuId, qty, basketIds, buys, liveUserId, liveCode, bsid, subareaId }

  const way = ref(wayOf(query.receivingType))
  const address = ref<ReceivingAddress>()
  const pricing = usePricing(
    { preview: fields => previewOrder(purchase, fields), price: queryOrderActivity },
    () => ({ way: way.value, receivedId: address.value?.id }),
  )
  const addresses = useAddress(address, { changed: pricing.priceAnew, choose: host?.selectAddress })
  const share = useShareCode(pricing)
  const delivery = useDelivery(() => pricing.priced.value)
  const form = reactive({
    remarks: {} as Record<OrderGroup['storeId'], string>,
    contactPhone: useUserStore().userInfo.phone ?? '',
    referrerPhone: '',
    serviceStore: undefined as { id: string | number, name: string } | undefined,
  })

  const submission = (): Submission => ({
    query: purchase,
    preview: pricing.priced.value!.order,
    way: way.value,
    address: address.value,
    slots: delivery.slots.value,
    courierDays: delivery.courierDays.value,
    pickups: delivery.pickups.value,
    payMode: payChoice()?.payItem,
    ...form,
  })

  async function create(pay: PayFields) {
    const { share, order } = pricing.priced.value!
    const response = await createOrder(orderFields(submission(), {
      couponId: joinIds([share?.couponId, ...Object.values(chosenCoupons(pricing.priced.value!))]),
      couponShareCode: share?.code,
      deductionStrategy: deductionText(deductionMap(order)),
    }, pay))
    if (String(type) === '2')
      useShoppingCartStore().getCart()
    if (response.code === 200)
      forgetShareCode()
    return response
  }

  const placeOrder = usePlaceOrder({
    pricing,
    payChoice,
    missing: () => missingIn(submission()),
    create,
    successPage: paycode => `order/success?type=4&id=${paycode}`,
    onEnd: host?.onEnd,
  })

  async function start(wantedAddress?: string) {
    const [, code] = await Promise.all([addresses.load({ wantedId: wantedAddress }), share.bring()])
    pricing.startWith(code)
    pricing.priceAnew()
    if (addresses.state.value === 'none' && goesToAddress(way.value))
      addresses.askToAdd()
  }

  function changeWay(chosen: number) {
    if (way.value === chosen)
      return
    way.value = chosen
    pricing.priceAnew()
  }

  const { record: token } = useRecord(getTokenPrice, { when: 'shown' })
  useRefreshOnReturn(start(query.aId), { address, pricing, placeOrder, payChoice, start, refresh: addresses.refresh })
  watch(pricing.priced, priced => priced?.way === ways.selfPickup && delivery.findPoints())

  const order = computed(() => pricing.priced.value?.order)
  /** The stores with their goods, as the last price has them: a new way of delivery shows with its own price. */
  const groups = computed(() => (order.value?.orderVos ?? []).map(store => ({ store, ...splitLines(store, pricing.priced.value!.way) })))

  return {
    address,
    addressState: addresses.state,
    chooseAddress: addresses.choose,
    takeAddress: addresses.take,
    start,
    pricing,
    share,
    delivery,
    form,
    placeOrder,
    /** Nobody orders without the coupon whose code they have just typed. */
    submit: () => share.state.value === 'running' || placeOrder.submit(),
    tokenPrice: computed(() => token.value?.currentPrice),
    way,
    changeWay,
    order,
    groups,
    modes: computed(() => modesFor(order.value?.deliveryModes)),
    needs: computed(() => needsOf(order.value)),
    isExchange: isExchangeArea(subareaId),
    /** Answers of a goods' form change its price. */
    formSubType: String(type) === '2' ? 2 : 1,
    isDeductible: computed(() => pricing.priced.value?.deduction?.deductionOpen === 'Y'),
    chooseDeduction: (line: OrderLine, strategies: string) => pricing.chooseDeductions({ [line.commoditySpecId]: strategies }),
  }
}
