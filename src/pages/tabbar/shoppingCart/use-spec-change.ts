import type { CartLine } from '@/common/api/cart'
import type { GoodsSkuData } from '@/common/api/goods'
import type { SpecChoice } from '@/common/goods'
import { computed, reactive, shallowRef } from 'vue'
import { updateCartCount } from '@/common/api/cart'
import { getProductInfo, getProductSkus } from '@/common/api/goods'
import { chosenSku, initialChoice, leastQuantity, refusalOfPurchase } from '@/common/goods'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { isLost } from '@/common/request'
import { useShoppingCartStore } from '@/common/stores'
import { $toast } from '@/common/utils/feedback'
import { isSoldOut } from './settling'

/** Gives a line of the cart another specification. */
export function useSpecChange() {
  const cart = useShoppingCartStore()
  const sheet = reactive({
    visible: false,
    data: { id: 0, productSkus: [], productSkuSpecifications: [] } as GoodsSkuData,
    choice: [] as SpecChoice,
    quantity: 1,
    least: 1,
    maxNumber: 0,
  })
  /** The line that was tapped last: responses for any other come too late. */
  const line = shallowRef<CartLine>()

  /** What the line holds already costs what the cart says, be it for members or for a few hours. */
  const chosen = computed(() => {
    const sku = chosenSku(sheet.data, sheet.choice)
    const held = line.value?.productSku
    return sku && held && String(held.id) === String(sku.id) ? { ...sku, price: held.price } : sku
  })

  async function loadLimits(asking: CartLine) {
    const { data } = await getProductInfo({ id: asking.prodId })
    if (line.value === asking)
      Object.assign(sheet, { least: leastQuantity(data), maxNumber: data.maxNumber ?? 0 })
  }

  async function open(asking: CartLine) {
    line.value = asking
    Object.assign(sheet, { least: 1, maxNumber: 0 })
    loadLimits(asking).catch(() => {})
    try {
      const { data } = await getProductSkus({ productId: asking.prodId })
      if (line.value !== asking)
        return
      const isGone = isSoldOut(asking)
      sheet.data = data
      sheet.choice = initialChoice(data, isGone ? undefined : asking.productSku.id)
      sheet.quantity = isGone ? 1 : asking.basketCount
      sheet.visible = true
    }
    catch (failure) {
      if (isLost(failure))
        $toast($t('app.lost'))
    }
  }

  const [confirm, busy] = useSubmit(async () => {
    const refusal = refusalOfPurchase(chosen.value)
    if (refusal) {
      $toast($t(refusal))
      return false
    }
    await cart.saveCounts().catch(() => {}) // an earlier count must not arrive last
    await updateCartCount({ skuId: chosen.value!.id, basketCount: sheet.quantity }, line.value!.id)
    sheet.visible = false
    cart.getCart()
  })

  return { sheet, chosen, open, confirm, busy }
}
