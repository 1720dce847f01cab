import type { GoodsCoupon } from '@/common/api/coupons'
import type { FormDefinition } from '@/common/api/forms'
import type { Goods, GoodsSkuData } from '@/common/api/goods'
import { computed, ref, shallowRef } from 'vue'
import { getGoodsCoupons } from '@/common/api/coupons'
import { getGoodsForm } from '@/common/api/forms'
import { getProductInfo, getProductSkus } from '@/common/api/goods'
import { seenGoods } from '@/common/api/listed-goods-cache'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { isLost } from '@/common/request'
import { skipToast } from '@/common/request/interceptors'
import { isCode, withCodes } from '@/common/utils/code'
import { latestOnly } from '@/common/utils/latest-only'
import { recordsOf } from '@/common/utils/records'

const onSale = 3

/** What the server knows of one goods. Each part arrives by itself; responses to an earlier request are ignored. */
export function useGoods(query: { id?: string }) {
  const goods = shallowRef<Goods>()
  const specifications = shallowRef<GoodsSkuData>()
  const lacksSpecifications = ref(false)
  const coupons = ref<GoodsCoupon[]>([])
  /** null: the goods has none; undefined: nobody knows yet. */
  const form = shallowRef<FormDefinition | null>()
  const trouble = ref<'lost' | 'offSale' | 'notFound'>()
  const refusal = ref('')
  const nextRequest = latestOnly()
  const nextSpecificationRequest = latestOnly()
  const retryOnReturn = useRetryOnReturn(() => trouble.value === 'lost', retry)
  let specifying: Promise<void> | undefined
  /** How often the shopper has changed the star. */
  let starChanges = 0

  async function loadSpecifications() {
    const isLatest = nextSpecificationRequest()
    const { data } = await getProductSkus({ productId: query.id! })
    if (isLatest())
      specifications.value = data
  }

  /** Never rejects: most goods have no form, and a failure here must not keep them from being bought. */
  async function loadForm() {
    if (form.value !== undefined || !query.id)
      return
    const response = await getGoodsForm({ proId: query.id }).catch(skipToast)
    if (response)
      form.value = response.data ?? null
  }

  async function load() {
    const { id } = query
    if (!id)
      return void (trouble.value = 'notFound')
    const isLatest = nextRequest()
    const take = <Result>(use: (response: Result) => void) => (response: Result) => {
      if (isLatest())
        use(response)
    }
    const starChangesBefore = starChanges

    specifying = loadSpecifications()
    specifying.catch((reason) => {
      skipToast(reason)
      lacksSpecifications.value = true
    })
    loadForm()
    await getProductInfo({ id }).then(take(({ data }) => {
      trouble.value = !data ? 'notFound' : isCode(data.state, onSale) ? undefined : 'offSale'
      const isStarOutdated = starChanges > starChangesBefore
      goods.value = trouble.value ? undefined : { ...data, ...isStarOutdated && { hasCollected: goods.value!.hasCollected } }
    }), take((failure) => {
      if (goods.value)
        return // a lost reload takes nothing away
      trouble.value = isLost(failure) ? 'lost' : 'notFound'
      refusal.value = failure.msg ?? ''
      retryOnReturn(failure)
    }))
    if (goods.value && isLatest())
      getGoodsCoupons(id).then(take(({ data }) => coupons.value = recordsOf(data)), skipToast) // what is on screen stays
  }

  function setCollected(state: 0 | 1) {
    starChanges++
    goods.value = { ...goods.value!, ...withCodes<Pick<Goods, 'hasCollected'>>({ hasCollected: state }) }
  }

  function retry() {
    trouble.value = undefined
    return load()
  }

  return {
    goods,
    /** What a list has shown of it already. */
    glance: computed(() => seenGoods(query.id)),
    specifications,
    /** They were asked for in vain. */
    lacksSpecifications: computed(() => lacksSpecifications.value && !specifications.value),
    coupons,
    form,
    isSoldOut: computed(() => {
      const skus = specifications.value?.productSkuSpecifications ?? []
      return skus.length > 0 && skus.every(({ stock }) => !Number(stock))
    }),
    trouble: computed(() => trouble.value && { kind: trouble.value, message: refusal.value }),
    load,
    setCollected,
    loadForm,
    /** Waits for the specifications, and asks again for lost ones. Rejects when they cannot be had. */
    async specified() {
      if (!specifications.value)
        await specifying?.catch(loadSpecifications)
    },
    retry,
  }
}
