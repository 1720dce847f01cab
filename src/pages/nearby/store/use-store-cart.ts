/*
 * Combines the cart as last read from the server with changes that have not arrived there yet. A
 * tap goes through setCount into the pending changes, and the totals add the difference to the
 * saved lines at once. Clearing and paying first flush what is pending, since both depend on the
 * server's cart.
 */
import { computed, reactive } from 'vue'
import { addOfflineBasket, clearOfflineBasket, getOfflineBasketList, removeOfflineBasket, updateOfflineBasket } from '@/common/api/store-cart'
import { useLoad } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { useCountChanges } from '@/common/nearby/use-count-changes'
import { useUserStore } from '@/common/stores'
import { $toast } from '@/common/utils/feedback'
import { $accMul, sumOf } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'

/** The cart that the user has at one store. It is read whenever the page is shown. */
export function useStoreCart(storeId: string) {
  const user = useUserStore()
  // Guests and a missing store id cause no request; the cart then has no lines.
  const { data, load } = useLoad(async () => storeId && !user.isGuest() ? getOfflineBasketList(storeId) : undefined, { when: 'shown' })

  const saved = computed(() => recordsOf(data.value?.data))
  // Ids may be numbers or strings, so both sides are compared as strings, as are the keys of
  // `prices`.
  const lineOf = (skuId: string | number) => saved.value.find(line => String(line.skuId) === String(skuId))
  const countOf = (skuId: string | number) => Number(lineOf(skuId)?.basketCount) || 0

  const { changes, change, flush } = useCountChanges({
    // A count of zero removes the goods; otherwise a saved line decides between updating and
    // adding.
    send: (skuId, basketCount) => !basketCount ? removeOfflineBasket(skuId) : (lineOf(skuId) ? updateOfflineBasket : addOfflineBasket)({ skuId, basketCount }),
    reload: load,
  })

  /** Prices of the goods that are on their way into the cart. */
  const prices = new Map<string, number | undefined>()

  function setCount(skuId: string | number, count: number, price?: number) {
    // The Map is not reactive, so the price must be in place before the change makes the totals
    // recompute.
    prices.set(String(skuId), price)
    change(skuId, count)
  }

  // The bar moves at the tap, ahead of the server
  const ahead = computed(() => [...changes].map(([skuId, { count }]) => ({ pieces: count - countOf(skuId), price: prices.get(skuId) })))
  const held = computed(() => saved.value.map(line => ({ pieces: Number(line.basketCount) || 0, price: line.params?.sku?.price })))
  const piecesOf = (parts: { pieces: number }[]) => parts.reduce((sum, { pieces }) => sum + pieces, 0)

  async function clear() {
    // A change still pending would otherwise be sent after the clearing and could fill the cart
    // again.
    await flush()
    await clearOfflineBasket(storeId)
    await load()
  }

  async function pay() {
    await flush()
    if (saved.value.length)
      $goTo('/pages/systemPay/nearby/store/previewOrder', { storeId })
    else
      $toast($t('nearby.payErr'))
  }

  // With 2 pieces saved at 5 and a tap to 3, held gives 10 and ahead one more piece at 5: the
  // total is 15. Goods whose pending count is 0 leave the lines at once, before the server has
  // removed them.
  return reactive({
    lines: computed(() => saved.value.filter(({ skuId }) => changes.get(String(skuId))?.count !== 0)),
    total: computed(() => sumOf([...held.value, ...ahead.value].map(({ price, pieces }) => $accMul(price, pieces)))),
    count: computed(() => Number(data.value?.productAll ?? piecesOf(held.value)) + piecesOf(ahead.value)),
    countOf,
    setCount,
    clear,
    pay,
  })
}

export type StoreCart = ReturnType<typeof useStoreCart>
