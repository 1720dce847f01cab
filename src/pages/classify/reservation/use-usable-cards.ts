import { getTimeCardList } from '@/common/api/time-cards'
import { timeCardStates } from '@/common/booking'
import { useLoad } from '@/common/hooks/use-load'
import { recordsOf } from '@/common/utils/records'

/** The user's time cards that can pay for a service. */
export const useUsableCards = (skuId?: string) =>
  useLoad(async () => recordsOf((await getTimeCardList({ skuId, status: timeCardStates.all })).rows))
