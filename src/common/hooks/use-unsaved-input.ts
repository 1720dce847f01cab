import { computed, getCurrentInstance, onScopeDispose, ref, watch } from 'vue'
import { $t } from '@/common/messages'
import { $back } from '@/common/navigation'
import { topPage } from '@/common/navigation/top-page'
import { $showModal } from '@/common/utils/feedback'
import { usePageShown } from './use-page-shown'
// #ifdef H5
import { holdBrowserBack } from '@/common/platform/browser-back.h5'
// #endif

/** One for each open form: whether it is on screen, and would lose something. */
const forms = new Set<() => boolean>()

async function askToLeave() {
  const asking = topPage()
  const agrees = await $showModal({ content: $t('app.unsavedInput'), confirmText: $t('app.leave') })
  if (agrees && topPage() === asking) // it may have left by itself, with all that was sent
    $back()
}

function asksUser() {
  const hasUnsaved = [...forms].some(isUnsaved => isUnsaved())
  if (hasUnsaved)
    askToLeave()
  return hasUnsaved
}

/** The app itself leads back. */
let isLeaving = false

/** For a page's `onBackPress`: whether the user is asked first, and stays meanwhile. */
export function asksBeforeBack({ from }: { from?: string }) {
  isLeaving = from !== 'backbutton'
  return !isLeaving && asksUser()
}

// #ifdef H5
holdBrowserBack(() => {
  const mustStay = !isLeaving && asksUser()
  isLeaving = false
  return mustStay
})
// #endif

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
