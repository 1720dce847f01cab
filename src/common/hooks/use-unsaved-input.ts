import { computed, getCurrentInstance, onScopeDispose, ref, watch } from 'vue'
import { $t } from '@/common/messages'
import { $back } from '@/common/navigation'
import { topPage } from '@/common/navigation/top-page'
import { $showModal } from '@/common/utils/feedback'
import { usePageShown } from './use-page-shown'

/** One for each open form: whether it is on screen, and would lose something. */
const forms = new Set<() => boolean>()

async function ask(leave: () => void) {
  const asking = topPage()
  const agrees = await $showModal({ content: $t('app.unsavedInput'), confirmText: $t('app.leave') })
  if (agrees && topPage() === asking) // it may have left by itself, with all that was sent
    leave()
}

/** Whether the user would lose something. Then they are asked, and stay until they agree. */
export function asksToLeave(leave: () => void) {
  const hasUnsaved = [...forms].some(isUnsaved => isUnsaved())
  if (hasUnsaved)
    ask(leave)
  return hasUnsaved
}

/** For a page's `onBackPress`. */
export const asksBeforeBack = ({ from }: { from?: string }) => from === 'backbutton' && asksToLeave($back)

/**
 * For a form that takes a while to fill in: Back asks before it throws away what the user typed or chose. Gives what to call once
 * that has been sent, since the page may take a moment to leave.
 *
 * ```ts
 * const inputSent = useUnsavedInput(() => content.value || pictures.value?.held)
 * ```
 */
export function useUnsavedInput(hasInput: () => unknown) {
  const isShown = usePageShown()
  const isSent = ref(false)
  const isUnsaved = computed(() => !isSent.value && !!hasInput())

  const form = () => isShown.value && isUnsaved.value
  forms.add(form)
  onScopeDispose(() => forms.delete(form))

  // #ifdef APP-PLUS
  // An iPhone's swipe would leave without asking
  const page = getCurrentInstance()!.root.proxy as unknown as { $getAppWebview: () => PlusWebviewWebviewObject }
  watch(isUnsaved, isUnsaved => page.$getAppWebview().setStyle({ popGesture: isUnsaved ? 'none' : 'close' }))
  // #endif

  return () => void (isSent.value = true)
}
