import type { ProfitStatistic } from '@/common/api/wallet'
import { ref, watch } from 'vue'
import { getUserProfitStatistic } from '@/common/api/wallet'
import { skipToast } from '@/common/request/interceptors'
import { useUserStore } from '@/common/stores'
import { latestOnly } from '@/common/utils/latest-only'

/** Points by role: as a user, as a merchant, as an agent. */
const roles = [1, 2, 3] as const

/** What the shopper earned in each of their roles. It is private: a logout clears it. */
export function useProfitStatistic() {
  const user = useUserStore()
  const statistics = ref<(ProfitStatistic | undefined)[]>([])
  const nextRequest = latestOnly()

  watch(() => user.isLogin, (isLogin) => {
    if (isLogin)
      return
    nextRequest()
    statistics.value = []
  })

  function load() {
    const isLatest = nextRequest()
    roles.forEach((modelType, index) => getUserProfitStatistic({ modelType }).then(({ data }) => {
      if (isLatest())
        statistics.value[index] = data ?? undefined
    }, skipToast))
  }

  return { statistics, load }
}
