import { $t } from '@/common/messages'
import { isLost } from '@/common/request/types'
import { useInitStore } from '@/common/stores/init'

let toastsShown = 0

/** The browser's runtime gives a toast only what is left of the former one's time, unless their durations differ. */
const ownDuration = (durationMs: number) => durationMs + toastsShown++ % 2

/** The usual way to tell a result: in the middle of the screen, long enough to be read. The server may have nothing to say. */
export function $toastApp(text: string | null | undefined) {
  if (!text)
    return
  // #ifdef APP-PLUS
  plus.nativeUI.toast(text, { verticalAlign: 'center', duration: 'long' })
  // #endif
  // #ifndef APP-PLUS
  uni.showToast({ title: text, icon: 'none', duration: ownDuration(3000) })
  // #endif
}

export const $toast = (text: string, icon: 'success' | 'none' = 'none') => uni.showToast({ title: text, icon, duration: ownDuration(1500) })

/** Shows a toast for a network failure, which the client leaves to the caller. */
export const toastLost = (failure: unknown) => isLost(failure) && $toastApp($t('app.lost'))

// #ifdef H5
let declineFormer = () => {}
// #endif

/** The system's dialog in the skin's colour. Resolves with whether the user confirmed. */
export function $showModal(options: UniApp.ShowModalOptions): Promise<boolean> {
  return new Promise((resolve) => {
    // #ifdef H5
    // A browser shows one dialog at a time: whatever this one takes the place of has been answered with no
    declineFormer()
    declineFormer = () => resolve(false)
    // #endif
    uni.showModal({
      title: $t('common.提示'),
      cancelText: $t('common.取消'),
      confirmText: $t('controlKit.confirm'),
      cancelColor: '#4D4D4D',
      confirmColor: useInitStore().cssPrimaryColor,
      ...options,
      success: (answer) => {
        options.success?.(answer)
        resolve(answer.confirm)
      },
      fail: () => resolve(false),
    })
  })
}

export function $copy(text: string, done?: () => void) {
  uni.setClipboardData({
    data: text,
    showToast: false,
    success: () => {
      $toast($t('common.复制成功'))
      done?.()
    },
  })
}
