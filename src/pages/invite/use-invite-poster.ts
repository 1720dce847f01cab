/*
 * Keeps a finished poster image at hand for sharing. Each change of the invitation queues a
 * drawing on one promise chain, which starts once the component is mounted. Sharing waits for that
 * chain and then opens the share page with the image, or queues another drawing if there is none.
 */
import type { Ref } from 'vue'
import type { InviteShareInfo } from '@/common/api/sharing'
import { getCurrentInstance, onMounted, watch } from 'vue'
import { useCanvas } from '@/common/hooks/use-canvas'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { shortPathOf } from '@/common/platform/share'
import { useInitStore, useUserStore } from '@/common/stores'
import { $toastApp } from '@/common/utils/feedback'
import { $fullLink } from '@/common/utils/tools'
import { drawInvitePoster, posterSize } from './poster'

export const canvasId = 'invitecode-canvas'

/** Draws the poster of each invitation that arrives, so that it is ready when the user wants to share it. */
export function useInvitePoster(info: Ref<InviteShareInfo | undefined>) {
  // getCurrentInstance gives the component only while setup runs, so it is read here and not
  // inside the later drawing.
  const that = getCurrentInstance()?.proxy
  const user = useUserStore()
  const init = useInitStore()
  const { canvasdraw, canvasImgUrl } = useCanvas()

  /** One after the other: they share the canvas. */
  let drawing = new Promise<void>(mounted => onMounted(mounted))

  function draw() {
    const { global, salt, shareUrl } = info.value ?? {}
    if (!global || !salt || !shareUrl)
      return
    // The catch at the end keeps the chain fulfilled, so one failed drawing does not stop those
    // queued after it.
    drawing = drawing.then(() => canvasdraw({
      ...posterSize,
      exactSize: true,
      canvasId,
      that,
      drawIng: context => drawInvitePoster(context, {
        salt,
        shareUrl,
        background: $fullLink(global.backLogo),
        nickname: user.userInfo.nickname,
        photo: user.userInfo.photo,
        primary: init.cssPrimaryColor,
      }),
    })).catch(reason => console.error(reason))
  }
  watch(info, draw)

  const [share, isWaiting] = useSubmit(async () => {
    await drawing
    if (canvasImgUrl.value)
      return $goTo('/pages/invite/AppInvite', { url: await shortPathOf(canvasImgUrl.value) })
    $toastApp($t('app.posterFailed'))
    // Replaces `drawing`, so the next tap waits for this new attempt.
    draw()
    return false
  })
  return { share, isWaiting }
}
