/*
 * Produces the poster picture once the page is mounted. The load fetches the gift, then the
 * sharing link, draws both with the user's name and photo, and returns the picture's address as
 * `poster`. `record` then uploads that picture and stores its address on the gift, without holding
 * up the result.
 */
import { getCurrentInstance, onMounted } from 'vue'
import { getBeerGiftShare } from '@/common/api/beer'
import { getShareInfo } from '@/common/api/sharing'
import { uploadFile } from '@/common/api/system'
import { useCanvas } from '@/common/hooks/use-canvas'
import { useLoad } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { stored } from '@/common/storage'
import { useInitStore, useUserStore } from '@/common/stores'
import { $fullLink, $staticPath } from '@/common/utils/tools'
import { drawGiftPoster, posterSize } from './gift-poster'

export const canvasId = 'share-canvas'

/** Draws the poster of a gift on its page's canvas, and records it on the gift. */
export function useGiftPoster(paycode = '') {
  // Taken here because the current instance is only known while setup runs, not later inside the
  // load.
  const that = getCurrentInstance()?.proxy
  const user = useUserStore()
  const init = useInitStore()
  const { canvasdraw, canvasImgUrl } = useCanvas()

  // The same request reads the gift when sent without `shareUrl` and records the picture when sent
  // with it.
  async function record(picture: string) {
    const { data } = await uploadFile(picture)
    await getBeerGiftShare({ paycode, shareUrl: data.url })
  }

  const { data: poster, page, load } = useLoad(async () => {
    const { data: gift } = await getBeerGiftShare({ paycode })
    const { shareUrl, global } = await getShareInfo({ url: '/pages/splash', formType: 'H5' })
    if (!gift || !global || !shareUrl)
      return
    const { nickname, photo } = user.userInfo
    // The link appends `&pc=`, so it counts on `shareUrl` already having a query.
    const design = {
      gift,
      link: `${shareUrl}&pc=${paycode}`,
      nickname: nickname ?? '',
      primary: init.AppSkin.primary,
      photo,
      logo: $fullLink(stored.logo.get()) || $staticPath('logo.png'),
    }
    // The real reason goes to the console; the load fails with a translated message instead.
    await canvasdraw({ canvasId, that, ...posterSize, drawIng: context => drawGiftPoster(context, design) }).catch((reason) => {
      console.error(reason)
      return Promise.reject({ msg: $t('app.posterFailed') }) // eslint-disable-line prefer-promise-reject-errors
    })
    record(canvasImgUrl.value).catch(() => {}) // the poster can be saved all the same
    return canvasImgUrl.value
  }, { when: 'asked' })
  onMounted(load)

  return { poster, page }
}
