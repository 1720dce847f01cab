import type { useGoods } from './use-goods'
import type { useSpecification } from './use-specification'
import { computed } from 'vue'
import { activityTypes, memberPrice, shownPrice } from '@/common/goods'
import { useUserStore } from '@/common/stores'
import { isCode, isSet } from '@/common/utils/code'
import { splitTimeLeft } from '@/common/utils/time-left'

/** What the page says of the price. Until the first specification has one, it stays with what a list has told. */
export function useOffer({ goods, glance, lacksSpecifications }: ReturnType<typeof useGoods>, specification: ReturnType<typeof useSpecification>) {
  const { isPricing, offer, timeLeft, activity, skuFor } = specification
  const user = useUserStore()
  const isOpening = computed(() => specification.isOpening.value && !lacksSpecifications.value)
  const told = computed(() => isOpening.value && !isSet(goods.value?.hasWholesalePricing) ? glance.value : undefined)

  const price = computed(() => {
    const { levelName } = user.userInfo
    return told.value ? memberPrice(told.value, levelName) : shownPrice(goods.value!, skuFor('inGroup'), activity.value, levelName)
  })

  /** Its bar is there from the start, so that the price does not move down when the time arrives. */
  const flashSale = computed(() => {
    const { info, sku, isChosen } = offer.value ?? {}
    if (info && isCode(info.type, activityTypes.flashSale))
      return { stock: info.flashSaleStock, left: splitTimeLeft(timeLeft.value), only: isChosen ? undefined : sku?.skuSpec }
    return isOpening.value && (goods.value ?? glance.value)?.activity?.flashSale ? {} : undefined
  })

  return { price, isUncertain: computed(() => isPricing.value && !told.value && !lacksSpecifications.value), flashSale }
}
