import { ref } from 'vue'
import { useLayoutTabPage } from '@/common/decoration'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { isLost } from '@/common/request'

const goodsPage = 3

/** The blocks of this page, as the shop's owner arranged them. Without any the goods still shows its introduction. */
export function useDesign() {
  const { componentsList, pageStyle, getPageInfo } = useLayoutTabPage()
  const state = ref<'loading' | 'lost' | 'settled'>('loading')
  const retryOnReturn = useRetryOnReturn(() => state.value === 'lost', load)

  async function load() {
    if (componentsList.length)
      return
    if (state.value === 'lost')
      state.value = 'loading'
    state.value = await getPageInfo(goodsPage).then(() => 'settled', (failure) => {
      retryOnReturn(failure)
      return isLost(failure) ? 'lost' : 'settled'
    })
  }

  return { componentsList, pageStyle, state, load }
}
