import { $back } from '@/common/navigation'
import { topPage } from '@/common/navigation/top-page'
import { $showModal } from '@/common/utils/feedback'
import { ownPage } from './own-page'

/** For what a page cannot do without: `if (await askOrBack({ content })) …`. A no goes back. Whoever has left the page meanwhile is not asked, nor taken further back. */
export function useAskOrBack() {
  const page = ownPage()
  const isHere = () => topPage() === page
  return async (question: UniApp.ShowModalOptions) => {
    const agrees = isHere() && await $showModal(question)
    if (!agrees && isHere())
      $back()
    return agrees
  }
}
