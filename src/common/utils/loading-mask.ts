// #ifdef H5
import * as browser from '@/common/platform/mask.h5'
// #endif

/** Covers the screen, so that nothing can be tapped. */
export function showMask() {
  // #ifdef H5
  browser.showMask()
  // #endif
  // #ifndef H5
  uni.showLoading({ title: 'loading...', mask: true })
  // #endif
}

export function hideMask() {
  // #ifdef H5
  browser.hideMask()
  // #endif
  // #ifndef H5
  uni.hideLoading()
  // #endif
}

/** Covers the screen until the work is done. */
export function behindMask<Result>(work: Promise<Result>) {
  showMask()
  return work.finally(hideMask)
}
