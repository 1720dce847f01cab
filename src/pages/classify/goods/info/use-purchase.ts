import type { useGoods } from './use-goods'
import type { useSpecification } from './use-specification'
import type { BuyingWay, Quantities } from '@/common/goods'
import type { PageUrl } from '@/common/navigation'
import { computed, nextTick, ref, watch } from 'vue'
import { addBasket } from '@/common/api/cart'
import { activityTypes, leastQuantity, preferredDelivery, quantityOf, refusalOfPurchase, shownPrice } from '@/common/goods'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $goLogin, $goTo, mayOpen } from '@/common/navigation'
import { useShoppingCartStore, useUserStore } from '@/common/stores'
import { isCode, isSet } from '@/common/utils/code'
import { $toast } from '@/common/utils/feedback'
import { behindMask } from '@/common/utils/loading-mask'

export interface GoodsQuery { id?: string, skuId?: string, traceId?: string, salt?: string, sid?: string, scene?: string }

/** What the shopper asked for. Goods of a group buy are bought with others, or alone at the usual price. */
export type Purpose = 'buy' | 'buyAlone' | 'cart'

/** The form on screen, as far as a purchase needs it. */
interface PurchaseForm {
  open: () => void
  clear: () => void
  isComplete: () => boolean
  submitGoodsForm: (subType: number) => Promise<unknown> | undefined
}

const previewOrder = '/pages/systemPay/goods/previewOrder'
const previewGroupOrder = '/pages/systemPay/goods/previewGroupOrder'

/** From the purchase bar to the order preview or into the cart. */
export function usePurchase(query: GoodsQuery, source: ReturnType<typeof useGoods>, specification: ReturnType<typeof useSpecification>) {
  const { goods } = source
  const user = useUserStore()
  const form = ref<PurchaseForm>()
  const isOpen = ref(false)
  const purpose = ref<Purpose>('buy')
  const quantity = ref(1)
  /** The quantities of a wholesale purchase, which takes several specifications at once. */
  const quantities = ref<Quantities>({})
  const groupCode = ref('')

  const isGroupBuy = computed(() => isCode(specification.activity.value?.type, activityTypes.groupBuy))
  const way = computed((): BuyingWay => purpose.value === 'buy' ? 'inGroup' : 'alone')
  const sku = computed(() => specification.skuFor(way.value))
  const price = computed(() => shownPrice(goods.value!, sku.value, specification.activity.value, user.userInfo.levelName, way.value))
  const least = computed(() => leastQuantity(goods.value))
  const isWholesale = computed(() => isSet(goods.value?.hasWholesalePricing) && !isSet(specification.activity.value?.type) && !source.form.value)

  watch([least, specification.choice], () => quantity.value = least.value)
  // The choice lasts as long as it exists; on an open sheet also one that the shop doesn't have
  watch(source.specifications, () => isOpen.value || sku.value || specification.reset())

  /** A purchase joins the group with this code, if there is one. */
  const [open] = useSubmit(async (wanted: Purpose, code?: string) => {
    if (source.form.value && user.isGuest())
      return $goLogin()
    if (!source.specifications.value)
      await behindMask(source.specified())
    purpose.value = wanted
    groupCode.value = code ?? ''
    isOpen.value = true
    specification.askActivity()
  }, { stays: true })

  /** Buys with others who are waiting already. */
  function join(code: string) {
    const { offer } = specification
    if (offer.value && !offer.value.isChosen)
      specification.select(offer.value.sku)
    open('buy', code)
  }

  /** What was ordered or put into the cart is done with: the next purchase has quantities and answers of its own. */
  function startAfresh() {
    quantity.value = least.value
    quantities.value = {}
    form.value?.clear()
  }

  /** Opens an order preview. Back from there without an order, or from the login, everything is as it was left. */
  function go(page: PageUrl, params: object) {
    const { deliveryMode, storeType, subareaId } = goods.value!
    const pageQuery = { ...params, receivingType: preferredDelivery(deliveryMode), storeType, subareaId, bsid: query.sid }
    if (mayOpen(page))
      isOpen.value = false
    $goTo(page, pageQuery, { ordered: startAfresh })
  }

  /** Pieces of each specification: several only in a wholesale. */
  function lines() {
    if (!isWholesale.value)
      return [{ id: sku.value!.id, count: quantity.value }]
    return source.specifications.value!.productSkuSpecifications
      .map(({ id }) => ({ id, count: quantityOf(quantities.value, id) }))
      .filter(({ count }) => count > 0)
  }

  function buy() {
    if (isWholesale.value)
      return go(previewOrder, { type: 3, buys: JSON.stringify({ buys: lines().map(({ id, count }) => ({ qty: count, sku: id })) }) })
    const page = isGroupBuy.value && way.value === 'inGroup' ? previewGroupOrder : previewOrder
    go(page, { type: 1, skuId: sku.value!.id, qty: quantity.value, groupCode: groupCode.value, isTrace: query.traceId && '1' })
  }

  async function putIntoCart() {
    await addBasket(lines().map(({ id, count }) => ({ skuId: id, basketCount: count })))
    isOpen.value = false
    startAfresh()
    $toast($t('classify.已添加到购物车'))
    useShoppingCartStore().getCart()
  }

  /** The form's answers are sent before the goods. Says whether the purchase can go on. */
  async function settleForm() {
    await source.loadForm()
    if (!source.form.value)
      return true
    if (user.isGuest()) {
      $goLogin()
      return false
    }
    await nextTick() // it may have come just now
    if (form.value?.isComplete() === false) {
      form.value.open()
      return false
    }
    await form.value?.submitGoodsForm(2)
    return true
  }

  function tellRefusal() {
    const refusal = isWholesale.value ? undefined : refusalOfPurchase(sku.value, least.value)
    if (refusal)
      $toast($t(refusal))
    return !!refusal
  }

  /** What the sheet shows, and a tap on its button agrees to. */
  const shown = () => JSON.stringify([isOpen.value, sku.value?.id, quantity.value, quantities.value, price.value.price, isGroupBuy.value])

  const [confirm, isBusy] = useSubmit(async () => {
    if (!isOpen.value)
      return // a second tap on the sheet, which is closing
    const agreed = shown()
    await specification.priced()
    if (tellRefusal() || !await settleForm())
      return
    if (shown() !== agreed)
      return isOpen.value && $toast($t('goods.changed'))
    // Goods of a group buy never go into the cart: alone they are bought at once
    if (purpose.value === 'cart' && !isGroupBuy.value)
      await putIntoCart()
    else
      buy()
  }, { stays: true })

  return {
    isOpen,
    purpose,
    quantity,
    quantities,
    least,
    sku,
    price,
    isGroupBuy,
    isWholesale,
    form,
    isBusy,
    open,
    join,
    confirm,
  }
}
