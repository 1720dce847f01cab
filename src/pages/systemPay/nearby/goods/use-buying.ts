import type { Ref } from 'vue'
import type { NearbyGoods } from '@/common/api/nearby-goods'
import type { SpecChoice } from '@/common/goods'
import { computed, ref, watch } from 'vue'
import { getProductSkus } from '@/common/api/goods'
import { chosenSku, initialChoice, isService, leastQuantity, preferredDelivery, refusalOfPurchase } from '@/common/goods'
import { useLoad } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { $toastApp } from '@/common/utils/feedback'

/** The specification and the quantity that are chosen, and the way on to the booking or the checkout. */
export function useBuying(id: string | undefined, goods: Ref<NearbyGoods | undefined>) {
  const { data: specifications, failure, load } = useLoad(async () => {
    if (!id)
      return
    const { data } = await getProductSkus({ productId: id })
    return data.productSkus.length ? data : { ...data, productSkuSpecifications: [] } // a store sells only what has specifications
  }, { when: 'asked' })

  const isOpen = ref(false)
  const choice = ref<SpecChoice>([])
  const quantity = ref(1)
  const least = computed(() => leastQuantity(goods.value))
  const sku = computed(() => specifications.value && chosenSku(specifications.value, choice.value))

  watch(specifications, data => choice.value = data ? initialChoice(data) : [])
  watch([choice, least], () => quantity.value = least.value)

  async function open() {
    if (!specifications.value)
      await load()
    isOpen.value = !!specifications.value
    if (!isOpen.value && failure.value)
      $toastApp(failure.value)
  }

  function buy() {
    const refusal = refusalOfPurchase(sku.value, quantity.value)
    if (refusal)
      return $toastApp($t(refusal))
    isOpen.value = false
    const wanted = { skuId: sku.value!.id, qty: quantity.value }
    if (isService(goods.value!))
      return $goTo('/pages/classify/reservation/index', wanted)
    const { deliveryMode } = goods.value!
    const receivingType = deliveryMode === '' ? undefined : preferredDelivery(deliveryMode)
    $goTo('/pages/systemPay/goods/previewOrder', { receivingType, type: 1, ...wanted, storeType: 2 })
  }

  return { specifications, isOpen, choice, quantity, least, sku, load, open, buy }
}
