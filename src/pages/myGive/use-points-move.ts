import { computed, ref } from 'vue'
import { getPointsGiveConfig } from '@/common/api/points-gifts'
import { useRecord } from '@/common/hooks/use-load'
import { formatDate } from '@/common/utils/date'
import { readAmount } from '@/common/utils/money'
import { transferFigures } from '@/common/wallet/fees'

export const logPage = '/pages/myGive/toLog'

/** The server answers a move with its code alone: the result page tells the phone's time. */
export const timeNow = () => formatDate(new Date(), 'yyyy-mm-dd hh:MM:ss')

/** What giving points away and converting them have in common. `type` names the points model; "-1" names none. */
export function usePointsMove(type: string | undefined, feeName: 'turnFee' | 'convertFee') {
  const modelType = type === '-1' ? undefined : type
  const { record: summary } = useRecord(() => getPointsGiveConfig({ modelType }))
  const fee = computed(() => summary.value?.[feeName] ?? 0)

  const money = ref('')
  /** What may be sent of the typed amount: one point at least. */
  const sendMoney = computed(() => Number(money.value) >= 1 ? readAmount(money.value) : undefined)
  const arrival = computed(() => transferFigures(money.value, { scale: fee.value, scaleType: 1 }).arrival)

  return { modelType, canUse: computed(() => summary.value?.canUse), fee, money, sendMoney, arrival }
}
