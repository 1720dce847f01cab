import type { AccountTransferRule } from '@/common/api/wallet'
import { computed, ref } from 'vue'
import { getPointsGiveConfig } from '@/common/api/points-gifts'
import { useRecord } from '@/common/hooks/use-load'
import { watchHoldings } from '@/common/payment/holdings'
import { withCodes } from '@/common/utils/code'
import { formatDate } from '@/common/utils/date'
import { readAmount } from '@/common/utils/money'
import { feeText, transferFigures } from '@/common/wallet/fees'

export const logPage = '/pages/myGive/toLog'

/** The server responds to a move with its code alone: the result page tells the phone's time. */
export const timeNow = () => formatDate(new Date(), 'yyyy-mm-dd hh:MM:ss')

/** What giving points away and converting them have in common. `type` names the points model; "-1" names none. */
export function usePointsMove(type: string | undefined, feeName: 'turnFee' | 'convertFee') {
  const modelType = type === '-1' ? undefined : type
  const read = () => getPointsGiveConfig({ modelType })
  const { record: summary, page: terms } = useRecord(read)
  const rule = computed(() => summary.value && withCodes<AccountTransferRule>({ scale: summary.value[feeName], scaleType: 1 }))

  const money = ref('')
  /** What may be sent of the typed amount: one point at least. */
  const sendMoney = computed(() => Number(money.value) >= 1 ? readAmount(money.value) : undefined)
  const arrival = computed(() => transferFigures(money.value, rule.value).arrival)

  const canUse = computed(() => summary.value && (summary.value.canUse ?? 0))
  const watchPoints = () => watchHoldings(async () => ({ points: (await read()).data.canUse }), summary.value && { points: summary.value.canUse })

  return { modelType, terms, canUse, fee: computed(() => feeText(rule.value)), money, sendMoney, arrival, watchPoints }
}
