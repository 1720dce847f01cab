import type { useGoods } from './use-goods'
import type { useSpecification } from './use-specification'
import type { BuyingWay, Quantities } from '@/common/goods'
import type { PageUrl } from '@/common/navigation'
import { computed, ref, watch } from 'vue'
import { addBasket } from '@/common/api/cart'
import { activityTypes, isRequired, leastQuantity, preferredDelivery, quantityOf, refusalOfPurchase } from '@/common/goods'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $goLogin, $goTo, mayOpen } from '@/common/navigation'
import { useShoppingCartStore, useUserStore } from '@/common/stores'
import { isCode, isSet } from '@/common/utils/code'
import { $toast } from '@/common/utils/feedback'

export interface GoodsQuery { id?: string, skuId?: string, traceId?: string, salt?: string, sid?: string, scene?: string }

/** The form on screen, as far as a purchase needs it. */
interface PurchaseForm { open: () => void, isComplete: () => boolean, submitGoodsForm: (subType: number) => Promise<unknown> | undefined }

const previewOrder = '/pages/systemPay/goods/previewOrder'
const previewGroupOrder = '/pages/systemPay/goods/previewGroupOrder'

/** From the purchase bar to the order preview or into the cart. */
export function usePurchase(query: GoodsQuery, source: ReturnType<typeof useGoods>, specification: ReturnType<typeof useSpecification>) {
  const { goods } = source
  const form = ref<PurchaseForm>()
  const isOpen = ref(false)
  const purpose = ref<'buy' | 'cart'>('buy')
  const quantity = ref(1)
  /** Of a wholesale purchase, which takes several specifications at once. */
  const quantities = ref<Quantities>({})
  const isFormFilled = ref(false)
  const groupCode = ref('')

  const isGroupBuy = computed(() => isCode(specification.activity.value?.type, activityTypes.groupBuy))
  const way = computed((): BuyingWay => purpose.value === 'buy' ? 'inGroup' : 'alone')
  const sku = computed(() => specification.skuFor(way.value))
  const least = computed(() => leastQuantity(goods.value))
  const isWholesale = computed(() => isSet(goods.value?.hasWholesalePricing) && !isSet(specification.activity.value?.type) && !source.form.value)

  watch([least, specification.choice], () => quantity.value = least.value)

  async function waitForSpecifications() {
    uni.showLoading({ title: 'loading...', mask: true })
    await source.specified().finally(uni.hideLoading)
  }

  /** A purchase joins the group with this code, if there is one. */
  const [open] = useSubmit(async (wanted: 'buy' | 'cart', code?: string) => {
    if (source.form.value && useUserStore().isGuest())
      return $goLogin()
    if (!source.specifications.value)
      await waitForSpecifications()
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

  /** The next purchase has a form of its own. */
  function finish() {
    isOpen.value = false
    isFormFilled.value = false
  }

  /** Opens an order preview. A guest logs in first, and finds everything as they left it. */
  function go(page: PageUrl, params: object) {
    const { deliveryMode, storeType, subareaId } = goods.value!
    const pageQuery = { ...params, receivingType: preferredDelivery(deliveryMode), storeType, subareaId, bsid: query.sid }
    if (mayOpen(page))
      finish()
    $goTo(page, pageQuery)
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
    finish()
    $toast($t('classify.已添加到购物车'))
    useShoppingCartStore().getCart()
  }

  /** The form's answers are sent before the goods. Says whether the purchase can go on. */
  async function settleForm() {
    await source.loadForm()
    if (!source.form.value)
      return true
    if ((!isFormFilled.value || form.value?.isComplete() === false) && source.form.value.formOptions.some(isRequired)) {
      form.value?.open()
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

  const [confirm, isBusy] = useSubmit(async () => {
    await specification.priced()
    if (tellRefusal() || !await settleForm())
      return false
    // Goods of a group buy never go into the cart: alone they are bought at once
    if (purpose.value === 'buy' || isGroupBuy.value)
      buy()
    else
      await putIntoCart()
  })

  return {
    isOpen,
    purpose,
    quantity,
    quantities,
    least,
    sku,
    isGroupBuy,
    isWholesale,
    form,
    isFormFilled,
    isBusy,
    open,
    join,
    confirm,
  }
}
