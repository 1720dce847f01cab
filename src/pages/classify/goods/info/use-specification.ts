import type { Ref } from 'vue'
import type { ActivitySkuInfo } from '@/common/api/activities'
import type { GoodsSku, GoodsSkuData } from '@/common/api/goods'
import type { BuyingWay, SpecChoice } from '@/common/goods'
import { computed, ref, shallowReactive, watch } from 'vue'
import { getActivitySkuInfo } from '@/common/api/activities'
import { chosenSku, findSku, initialChoice, underActivity } from '@/common/goods'
import { useNow } from '@/common/hooks/use-now'
import { skipToast } from '@/common/request/interceptors'
import { isSet } from '@/common/utils/code'
import { parseDate } from '@/common/utils/date'

/**
 * The chosen specification with the price and stock of its own activity. Activities are kept by specification, so a
 * response that comes late changes only the one it was requested for.
 */
export function useSpecification(data: Ref<GoodsSkuData | undefined>, query: { skuId?: string }) {
  const choice = ref<SpecChoice>([])
  const activities = shallowReactive(new Map<string, ActivitySkuInfo | undefined>())
  const asking = shallowReactive(new Map<string, Promise<void>>())
  const lastOffer = ref<string>()

  const plain = computed(() => data.value && chosenSku(data.value, choice.value))
  const id = computed(() => plain.value ? String(plain.value.id) : '')
  const activity = computed(() => activities.get(id.value))

  async function fetchActivity(sku: string) {
    const { data } = await getActivitySkuInfo(sku).catch((reason) => {
      skipToast(reason)
      return { data: activities.get(sku) }
    })
    activities.set(sku, isSet(data?.type) ? data : undefined)
    if (isSet(data?.type))
      lastOffer.value = sku
    asking.delete(sku)
  }

  /** Asks for the activity of the chosen specification; it may have ended or sold out since. */
  function askActivity() {
    if (id.value && !asking.has(id.value))
      asking.set(id.value, fetchActivity(id.value))
  }
  watch([id, data], askActivity)

  /** The activity that the page tells of. It stays on screen when a specification is chosen that takes no part. */
  const offer = computed(() => {
    const owner = activity.value ? id.value : lastOffer.value
    const info = owner ? activities.get(owner) : undefined
    const sku = data.value && findSku(data.value.productSkuSpecifications, owner)
    return info && sku ? { info, sku, isChosen: owner === id.value } : undefined
  })

  const now = useNow()
  const timeLeft = computed(() => {
    const end = offer.value?.info.flashSale?.endTime
    return end ? parseDate(end).getTime() - now.value : 0
  })
  const isOver = computed(() => !!activity.value?.flashSale && timeLeft.value <= 0)
  watch(isOver, over => over && askActivity()) // from now on it costs what it cost before

  return {
    choice,
    activity,
    offer,
    timeLeft,
    /** The chosen specification as it is sold now. */
    skuFor: (way: BuyingWay) => plain.value && underActivity(plain.value, activity.value, way),
    /** Nothing has a price yet. */
    isOpening: computed(() => !data.value || (!!id.value && !activities.size)),
    /** The price of the chosen specification is not known yet. */
    isPricing: computed(() => !data.value || (asking.has(id.value) && !activities.has(id.value))),
    priced: () => asking.get(id.value),
    askActivity,
    /** Chooses what the page was opened for. */
    reset: () => void (choice.value = data.value ? initialChoice(data.value, query.skuId) : []),
    select: (sku: GoodsSku) => void (choice.value = data.value ? initialChoice(data.value, sku.id) : []),
  }
}
