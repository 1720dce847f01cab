/*
 * Moves one cart line to another sku and count through a sheet. `open` takes the line, clears what
 * an earlier one left, and starts two independent loads: the skus, whose arrival sets the starting
 * choice, and the goods, which give the limits of the count. `chosen` is derived from the line,
 * the skus and the choice, and `confirm` sends it with the quantity. Both loaders read
 * `line.value!`, so neither may run before `open` has set the line.
 */
import type { CartLine } from '@/common/api/cart'
import type { SpecChoice } from '@/common/goods'
import { computed, ref, shallowRef, watch } from 'vue'
import { updateCartCount } from '@/common/api/cart'
import { getProductInfo, getProductSkus } from '@/common/api/goods'
import { chosenSku, initialChoice, leastQuantity, refusalOfPurchase } from '@/common/goods'
import { useRecord } from '@/common/hooks/use-load'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { useShoppingCartStore } from '@/common/stores'
import { $toast } from '@/common/utils/feedback'
import { isSoldOut } from './settling'

/** Gives a line of the cart another specification. The sheet opens at once, and shows the line until the goods has come. */
export function useSpecChange() {
  const cart = useShoppingCartStore()
  const isOpen = ref(false)
  const line = shallowRef<CartLine>()
  const choice = ref<SpecChoice>([])
  const quantity = ref(1)
  const { record: specifications, page: loading, load } = useRecord(() => getProductSkus({ productId: line.value!.prodId }), { when: 'asked' })
  const { record: goods, load: loadLimits } = useRecord(() => getProductInfo({ id: line.value!.prodId }), { when: 'asked' })

  // The reset to undefined in `open` is passed over. A sold-out line names no sku to start from.
  watch(specifications, (data) => {
    if (data)
      choice.value = initialChoice(data, isSoldOut(line.value!) ? undefined : line.value!.productSku?.id)
  })

  /** What the line holds already costs what the cart says, be it for members or for a few hours. */
  const chosen = computed(() => {
    const held = line.value?.productSku
    const sku = specifications.value && chosenSku(specifications.value, choice.value)
    if (!specifications.value)
      return held && { ...held, skuKey: '' }
    // Ids are compared as text, so 7 matches "7". If the line holds sku 7 at 80 and the list asks
    // 100, 80 is shown; any other sku keeps its listed price.
    return sku && held && String(held.id) === String(sku.id) ? { ...sku, price: held.price } : sku
  })

  function open(asked: CartLine) {
    line.value = asked
    quantity.value = isSoldOut(asked) ? 1 : asked.basketCount
    specifications.value = goods.value = undefined
    isOpen.value = true
    load()
    loadLimits()
  }

  const [confirm, isSaving] = useSubmit(async () => {
    // Before the skus arrive `chosen` falls back to the held sku for display, so the check is
    // given undefined instead of that one.
    const refusal = refusalOfPurchase(specifications.value && chosen.value)
    if (refusal) {
      $toast($t(refusal))
      return false
    }
    await cart.saveCounts().catch(() => {}) // an earlier count must not arrive last
    await updateCartCount({ skuId: chosen.value!.id, basketCount: quantity.value }, line.value!.id)
    isOpen.value = false
    cart.getCart()
  })

  return {
    isOpen,
    choice,
    quantity,
    specifications,
    loading,
    chosen,
    least: computed(() => leastQuantity(goods.value)),
    maxNumber: computed(() => goods.value?.maxNumber ?? 0),
    isBusy: computed(() => isSaving.value || loading.value.state === 'loading'),
    open,
    confirm,
  }
}
