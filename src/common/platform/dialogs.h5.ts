import { getCurrentInstance } from 'vue'
import { hideMask } from './mask.h5'

/** The runtime draws its dialogs, sheets and pictures outside the pages, where they would outlast the page that has opened them. */
const onScreen = 'uni-modal:not([style*="none"]), .uni-actionsheet_toggle, #u-a-p > *'

/** Whoever leaves a page has answered its question with no, which is what the Escape key says. Call this in the app's setup. */
export function closeDialogsWithPage() {
  /** What the app asks in the same moment as it moves on belongs to the next page. It is not drawn yet. */
  let belongsToNext = false
  const end = () => void (belongsToNext = false)

  for (const move of ['navigateTo', 'redirectTo', 'reLaunch', 'switchTab', 'navigateBack'])
    uni.addInterceptor(move, { invoke: () => void (belongsToNext = !document.querySelector(onScreen)), fail: end })

  getCurrentInstance()!.appContext.config.globalProperties.$router.afterEach(() => {
    hideMask()
    if (!belongsToNext)
      document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }))
    end()
  })
}
