import type { ProfitStatistic } from '@/common/api/wallet'
import { computed } from 'vue'
import { getUserProfitStatistic } from '@/common/api/wallet'
import { useLoad } from '@/common/hooks/use-load'
import { useUserStore } from '@/common/stores'

/** Points by role: as a user, as a merchant, as an agent. */
const roles = [1, 2, 3] as const

/** What the shopper earned in each of their roles; nothing where they have none, or where it is not known. */
export function useProfitStatistic() {
  const user = useUserStore()
  const loads = roles.map((modelType) => {
    const ofNobody: ProfitStatistic | undefined = modelType === 1 ? {} : undefined // everybody is a user
    const ask = async () => user.isGuest() ? ofNobody : (await getUserProfitStatistic({ modelType })).data ?? ofNobody
    return useLoad(ask, { when: 'asked', dependsOn: () => user.userInfo.userId })
  })

  return {
    statistics: computed(() => loads.map(({ data }) => data.value)),
    load: () => loads.forEach(({ load }) => load()),
  }
}
