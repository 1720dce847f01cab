import type { PayChoice } from './use-place-order'
import type { ReceivingAddress } from '@/common/api/address'
import type { GroupPurchase } from '@/common/api/checkout'
import { computed, ref } from 'vue'
import { createGroupOrder, previewGroupOrderOne } from '@/common/api/checkout'
import { isShipped, wayOf } from '@/common/checkout'
import { useAddress } from './use-address'
import { usePlaceOrder } from './use-place-order'
import { usePricing } from './use-pricing'
import { useRefreshOnReturn } from './use-refresh-on-return'

/** What the page was opened for. */
export interface GroupCheckoutQuery extends GroupPurchase { isTrace?: string }

/** From goods that are cheaper together to a paid place in a group. */
export function useGroupCheckout({ skuId, qty, groupCode, receivingType }: GroupCheckoutQuery, payChoice: () => PayChoice | undefined) {
  const purchase: GroupPurchase = { skuId, qty, groupCode, receivingType }

  const address = ref<ReceivingAddress>()
  const remark = ref('')
  const pricing = usePricing({
    preview: ({ receivedId }) => previewGroupOrderOne({ ...purchase, receivedId }),
    price: async preview => ({ data: { order: JSON.parse(preview) } }), // a group has no coupons to choose from
  }, () => ({ way: wayOf(receivingType), receivedId: address.value?.id }))
  const addresses = useAddress(address, { changed: pricing.priceAnew })
  const order = computed(() => pricing.priced.value?.order)
  const needsAddress = computed(() => isShipped(order.value))

  async function start() {
    await addresses.load({ orFirst: false })
    await pricing.priceAnew()
  }

  function missing() {
    if (needsAddress.value && !address.value)
      return 'classify.请先添加收货地址再支付'
    if (!payChoice()?.payItem)
      return 'nearby.请选择支付方式'
  }

  const placeOrder = usePlaceOrder({
    pricing,
    payChoice,
    missing,
    create: pay => createGroupOrder({ ...purchase, receivedId: address.value?.id, remark: remark.value, payMoney: order.value!.payMoney, ...pay }),
    successPage: paycode => `spellGroup/pay-success/index?paycode=${paycode}`,
  })

  useRefreshOnReturn(start(), { address, pricing, placeOrder, payChoice, start, refresh: addresses.refresh })

  return { address, addressState: addresses.state, chooseAddress: addresses.choose, start, needsAddress, remark, pricing, order, placeOrder }
}
