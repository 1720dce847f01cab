import type { CartLine } from '@/common/api/cart'
import { computed, ref, watch } from 'vue'
import { deleteBaskets } from '@/common/api/cart'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { useShoppingCartStore } from '@/common/stores'
import { $showModal, $toast } from '@/common/utils/feedback'
import { deliveryFor, isShort, isSoldOut, settleIds, toggled } from './settling'

type Id = CartLine['id']

/** What the shopper ticks in their cart, and what becomes of it: an order, or nothing. */
export function useCart() {
  const cart = useShoppingCartStore()
  /** Lines are ticked to be deleted: those for sale, or the invalid ones. */
  const editing = ref<'valid' | 'invalid'>()
  const tickedInvalid = ref<Id[]>([])

  const edits = (part: 'valid' | 'invalid') => computed({
    get: () => editing.value === part,
    set: isOn => editing.value = isOn ? part : undefined,
  })

  const invalidIds = computed(() => cart.cartInvalidGoodsList.map(line => line.id))
  watch(invalidIds, ids => tickedInvalid.value = tickedInvalid.value.filter(id => ids.includes(id)))

  const isTicked = (line: CartLine) => cart.cartCheckMap.has(line.id)
  const ticked = computed(() => cart.cartLines.filter(isTicked))
  const allTicked = computed(() => {
    const [all, some] = editing.value === 'invalid' ? [invalidIds.value, tickedInvalid.value] : [cart.cartLines, ticked.value]
    return all.length > 0 && all.length === some.length
  })

  function tick(lines: CartLine[], areTicked?: boolean) {
    cart.setCartCheckMap(toggled(cart.cartCheckMap, lines, areTicked))
    cart.getCart()
  }

  function tickInvalid(id: Id) {
    const others = tickedInvalid.value.filter(other => other !== id)
    tickedInvalid.value = others.length < tickedInvalid.value.length ? others : [...others, id]
  }

  function tickAll() {
    if (editing.value === 'invalid')
      tickedInvalid.value = allTicked.value ? [] : invalidIds.value
    else
      tick(cart.cartLines)
  }

  async function remove(ids: Id[]) {
    await deleteBaskets(ids)
    await cart.getCart()
    return false // the page stays: the next tap counts
  }

  async function removeInvalid() {
    if (!await $showModal({ content: $t('cart.确定删除选中的失效商品') }))
      return false
    editing.value = undefined
    return remove(tickedInvalid.value)
  }

  async function settle() {
    if (ticked.value.some(isShort)) {
      $toast($t('cart.库存不足'))
      // What is sold out can't be unticked by hand, and must not stand in the way again
      cart.setCartCheckMap(new Map(ticked.value.filter(line => !isSoldOut(line)).map(line => [line.id, line])))
      return false
    }
    await cart.saveCounts()
    $goTo('/pages/systemPay/goods/previewOrder', { type: 2, receivingType: deliveryFor(ticked.value), basketIds: settleIds(ticked.value).join(',') })
  }

  /** The one button of the bar. */
  const [confirm, busy] = useSubmit(async () => {
    const chosen = editing.value === 'invalid' ? tickedInvalid.value : ticked.value.map(line => line.id)
    if (!chosen.length) {
      $toast($t('cart.暂未选择商品'))
      return false
    }
    return editing.value === 'invalid' ? removeInvalid() : editing.value ? remove(chosen) : settle()
  })

  return {
    cart,
    editingValid: edits('valid'),
    editingInvalid: edits('invalid'),
    tickedInvalid,
    isTicked,
    allTicked,
    settleCount: computed(() => editing.value ? 0 : settleIds(ticked.value).length),
    tick,
    tickInvalid,
    tickAll,
    confirm,
    busy,
  }
}
