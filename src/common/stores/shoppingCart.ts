import type { CartLine, CartStoreGroup } from '@/common/api/cart'
import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { getBasketList } from '@/common/api/cart'
import { isLost } from '@/common/request'
import { parseJson } from '@/common/utils/json'
import { decimal } from '@/common/utils/money'

type CartCheckMap = Map<CartLine['id'], CartLine>

/** What the goods' filled form adds to a line. */
function formPrice(line: CartLine) {
  return parseJson<{ subFormDto?: { totalPrice?: string } }>(line.formJson)?.subFormDto?.totalPrice
}

export function lineTotal(line: CartLine) {
  return decimal(line.productSku?.price).times(decimal(line.basketCount)).plus(decimal(formPrice(line)))
}

export const useShoppingCartStore = defineStore('shoppingCart', () => {
  const cartGoodsList = ref<CartStoreGroup[]>([])
  const cartInvalidGoodsList = ref<CartLine[]>([])
  const cartProductAll = ref(0)
  const cartCheckMap = ref<CartCheckMap>(new Map())
  let asked = 0

  const allLines = () => cartGoodsList.value.flatMap(group => group.baskets ?? [])

  const checkGoodsMoneyTotal = computed(() => allLines()
    .filter(line => cartCheckMap.value.has(line.id))
    .reduce((sum, line) => sum.plus(lineTotal(line)), decimal(0))
    .toNumber())

  function removeCart() {
    cartGoodsList.value = []
    cartCheckMap.value = new Map()
  }

  function $reset() {
    asked++
    removeCart()
    cartInvalidGoodsList.value = []
    cartProductAll.value = 0
  }

  /** Loads the cart anew. Ticks stay with their lines. Never rejects; a lost line keeps the cart as it was. */
  async function getCart() {
    const number = ++asked
    try {
      const { data, invalid, productAll } = await getBasketList()
      if (number !== asked)
        return
      cartGoodsList.value = data ?? []
      cartInvalidGoodsList.value = data ? invalid ?? [] : []
      cartProductAll.value = data ? productAll ?? 0 : 0
      cartCheckMap.value = new Map(allLines().filter(line => cartCheckMap.value.has(line.id)).map(line => [line.id, line]))
    }
    catch (failure) {
      if (number !== asked || isLost(failure))
        return
      $reset()
    }
  }

  return {
    cartGoodsList,
    cartInvalidGoodsList,
    cartProductAll,
    cartCheckMap,
    checkGoodsMoneyTotal,
    getCart,
    removeCart,
    $reset,
    setCartGoodsList: (groups: CartStoreGroup[]) => void (cartGoodsList.value = groups),
    setCartCheckMap: (checked: CartCheckMap) => void (cartCheckMap.value = checked),
  }
})
