import type { ShareRecord } from '@/common/share'
import { settings } from '@/common/settings'
import { $copy } from '@/common/utils/feedback'
import { htmlToText } from '@/common/utils/html-to-text'
import { saveImageToAlbum } from '@/common/utils/permission'
import { toQueryString } from '@/common/utils/query'
import { $fullLink } from '@/common/utils/tools'
// #ifdef H5
import { appUrl, blobUrlOf, downloadPicture } from './share.h5'
// #endif

export type ShareScene = 'WXSceneSession' | 'WXSceneTimeline'

/** The URL that opens a page of the app with these values. The browser version finds its pages behind the "#". */
export function shareLink(path: string, params: ShareRecord['appParams'] = {}) {
  let base = settings.shareBase && `${settings.shareBase.split('#')[0].replace(/\/*$/, '')}/#`
  // #ifdef H5
  base ||= appUrl()
  // #endif
  return `${base}${path}?${toQueryString(params)}`
}

/** Sends a page to WeChat as a card, whose description may be HTML. In a browser its link can be pasted there. */
export function shareToWechat(scene: ShareScene, path: string, { title, imageUrl, appDesc, appParams }: ShareRecord): Promise<void> {
  const href = shareLink(path, appParams)
  return new Promise((resolve, reject) => {
    // #ifdef APP-PLUS
    uni.share({ provider: 'weixin', scene, type: 0, href, title, summary: htmlToText(appDesc), imageUrl: $fullLink(imageUrl), success: () => resolve(), fail: reject })
    // #endif
    // #ifndef APP-PLUS
    $copy(href, resolve)
    // #endif
  })
}

/** Keeps a picture that the app has made. */
export async function savePoster(path: string) {
  // #ifdef APP-PLUS
  await saveImageToAlbum(path)
  // #endif
  // #ifdef H5
  downloadPicture(path, 'poster.png')
  // #endif
}

/** Sends a picture that the app has made to WeChat. A browser can only hand it over as a file. */
export function sharePicture(scene: ShareScene, path: string): Promise<unknown> {
  return new Promise((success, fail) => {
    // #ifdef APP-PLUS
    uni.share({ provider: 'weixin', scene, type: 2, imageUrl: path, success, fail })
    // #endif
    // #ifndef APP-PLUS
    savePoster(path).then(success, fail)
    // #endif
  })
}

/** A path of a drawn picture that fits into a page's query: a browser's holds the whole picture. */
export async function shortPathOf(path: string) {
  // #ifdef H5
  path = await blobUrlOf(path)
  // #endif
  return path
}
