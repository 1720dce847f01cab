import type { CartLine, CartList, CartStoreGroup } from '@/common/api/cart'
import type { ApiResponse } from '@/common/request'
import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { getBasketList, updateCartCount } from '@/common/api/cart'
import { skipToast } from '@/common/request/interceptors'
import { stored } from '@/common/storage'
import { askAgainOnline } from '@/common/utils/ask-again'
import { failureText } from '@/common/utils/failure-text'
import { parseJson } from '@/common/utils/json'
import { latestOnly } from '@/common/utils/latest-only'
import { $accAdd, $accMul, decimal, sumOf } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'
import { createCountSender } from './cart-counts'

type CartCheckMap = Map<CartLine['id'], CartLine>

/** What the goods' filled form adds to a line. */
function formPrice(line: CartLine) {
  return parseJson<{ subFormDto?: { totalPrice?: string } }>(line.formJson)?.subFormDto?.totalPrice
}

function lineTotal(line: CartLine) {
  return $accAdd($accMul(line.productSku?.price, line.basketCount), decimal(formPrice(line)).toFixed())
}

export const useShoppingCartStore = defineStore('shoppingCart', () => {
  const cartGoodsList = ref<CartStoreGroup[]>([])
  const cartInvalidGoodsList = ref<CartLine[]>([])
  const cartProductAll = ref(0)
  const cartCheckMap = ref<CartCheckMap>(new Map())
  /** The cart has been loaded. */
  const isKnown = ref(false)
  /** Why the last load failed; empty when it did not. */
  const failure = ref('')
  const nextRequest = latestOnly()

  /** The counts that the server holds. */
  const serverCounts = new Map<CartLine['id'], number>()
  const counts = createCountSender(async (basketCount, id) => {
    await updateCartCount({ basketCount }, id)
    serverCounts.set(id, basketCount)
  }, () => {
    showCounts()
    getCart()
  })

  const cartLines = computed(() => cartGoodsList.value.flatMap(group => group.baskets))

  /** Absent while a ticked line has no price. */
  const checkGoodsMoneyTotal = computed(() => sumOf(cartLines.value.filter(line => cartCheckMap.value.has(line.id)).map(lineTotal)))

  function showCounts() {
    for (const line of cartLines.value)
      line.basketCount = counts.chosen(line.id) ?? serverCounts.get(line.id) ?? line.basketCount
  }

  function setCartCheckMap(checked: CartCheckMap) {
    cartCheckMap.value = checked
  }

  function $reset() {
    nextRequest() // a response that is on its way is outdated
    counts.forget()
    cartGoodsList.value = []
    setCartCheckMap(new Map())
    cartInvalidGoodsList.value = []
    cartProductAll.value = 0
    isKnown.value = false
    failure.value = ''
  }

  function take({ data, invalid, productAll }: ApiResponse<CartStoreGroup[], CartList>) {
    cartGoodsList.value = recordsOf(data)
      .map(({ store, baskets }) => ({ store: store ?? {}, baskets: recordsOf(baskets) }))
      .filter(({ baskets }) => baskets.length)
    cartInvalidGoodsList.value = data ? recordsOf(invalid) : []
    cartProductAll.value = data ? productAll ?? 0 : 0
    counts.forget(id => cartLines.value.every(line => line.id !== id))
    cartLines.value.forEach(line => serverCounts.set(line.id, line.basketCount))
    showCounts()
    setCartCheckMap(new Map(cartLines.value.filter(line => cartCheckMap.value.has(line.id)).map(line => [line.id, line])))
    isKnown.value = true
  }

  const loadCart = askAgainOnline(async () => {
    const isLatest = nextRequest()
    try {
      const response = await getBasketList()
      if (!isLatest())
        return
      take(response)
      failure.value = ''
    }
    catch (reason) {
      skipToast(reason)
      if (reason instanceof Error)
        console.error(reason)
      if (!isLatest())
        return
      const { code } = reason as { code?: number }
      if (code === 401 || code === 403 || !stored.token.get())
        $reset()
      else
        failure.value = failureText(reason)
      throw reason
    }
  })

  /** Loads the cart anew. Ticks stay with their lines. Never rejects: when no response comes, the cart stays as it was. */
  async function getCart() {
    await loadCart().catch(() => {})
  }

  /** The new count shows at once and is sent together with the taps that follow it. */
  function changeCount(id: CartLine['id'], count: number) {
    const line = cartLines.value.find(line => line.id === id)
    if (!line || line.basketCount === count)
      return
    line.basketCount = count
    counts.change(id, count)
  }

  return {
    cartGoodsList,
    cartInvalidGoodsList,
    cartProductAll,
    cartCheckMap,
    cartLines,
    checkGoodsMoneyTotal,
    isKnown,
    failure,
    getCart,
    changeCount,
    /** Sends the pending counts. Rejects when the server doesn't accept them all. */
    saveCounts: counts.flush,
    $reset,
    setCartCheckMap,
  }
})
