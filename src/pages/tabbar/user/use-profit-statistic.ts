import type { ProfitStatistic } from '@/common/api/wallet'
import { ref, watch } from 'vue'
import { getUserProfitStatistic } from '@/common/api/wallet'
import { stored } from '@/common/storage'
import { useUserStore } from '@/common/stores'

/** Points by role: as a user, as a merchant, as an agent. */
const roles = [1, 2, 3] as const

/** What the shopper earned in each of their roles. It is private: a logout clears it. */
export function useProfitStatistic() {
  const user = useUserStore()
  const statistics = ref<(ProfitStatistic | undefined)[]>([])

  watch(() => user.isLogin, (isLogin) => {
    if (!isLogin)
      statistics.value = []
  })

  function load() {
    const token = stored.token.get()
    roles.forEach((modelType, index) => getUserProfitStatistic({ modelType }).then(({ data }) => {
      if (stored.token.get() === token)
        statistics.value[index] = data ?? undefined
    }, () => {}))
  }

  return { statistics, load }
}
