import type { InjectionKey } from 'vue'
import { onBackPress } from '@dcloudio/uni-app'
import { inject, provide, watch } from 'vue'
import { isUnderOverlay } from '@/common/hooks/overlays'
import { $t } from '@/common/messages'
import { $back } from '@/common/navigation'
import { $showModal } from '@/common/utils/feedback'

const inputKey: InjectionKey<() => void> = Symbol('input')

/** For the page: Back asks before it throws away what was filled in. */
export function keepUnsavedInput() {
  let hasInput = false
  provide(inputKey, () => hasInput = true)

  onBackPress(({ from }) => {
    if (from !== 'backbutton' || !hasInput || isUnderOverlay())
      return false
    $showModal({ content: $t('app.unsavedInput'), confirmText: $t('app.leave') }).then(isLeaving => isLeaving && $back())
    return true
  })
}

/** For each form on the page. */
export function reportInput(form: () => object) {
  watch(form, inject(inputKey, () => {}), { deep: true })
}
