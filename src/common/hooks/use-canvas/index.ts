import type { ComponentPublicInstance } from 'vue'
import { ref } from 'vue'
import { imageInfo } from './drawing'

export * from './drawing'
export * from './link-code'
export * from './text'

type Context = UniApp.CanvasContext

export interface Poster {
  /** Id and canvas id of a `<canvas>` of the calling component, styled to exactly this size. */
  canvasId: string
  that?: ComponentPublicInstance | null
  width: number
  height: number
  /** The picture has just these pixels, not as many as the screen would draw: for a poster that is large already. */
  exactSize?: boolean
  /** A picture at the top left corner, behind everything else. */
  bgImgUrl?: string
  bgWidth?: number
  bgHeight?: number
  drawIng: (context: Context) => Promise<void> | void
}

/** Draws posters on a hidden canvas and makes pictures of them. */
export function useCanvas() {
  const canvasImgUrl = ref('')

  async function canvasdraw({ canvasId, that, width, height, exactSize, bgImgUrl, bgWidth = width, bgHeight = height, drawIng }: Poster) {
    const context = uni.createCanvasContext(canvasId, that)
    const flush = () => new Promise<void>(done => context.draw(false, () => done()))
    await flush() // from here on the canvas is there, and blank

    context.setFillStyle('#fff')
    context.fillRect(0, 0, width, height)
    if (bgImgUrl)
      context.drawImage((await imageInfo(bgImgUrl)).path, 0, 0, bgWidth, bgHeight)
    await drawIng(context)
    await flush()

    const { tempFilePath } = await new Promise<UniApp.CanvasToTempFilePathRes>((success, fail) =>
      uni.canvasToTempFilePath({ canvasId, width, height, ...exactSize && { destWidth: width, destHeight: height }, fileType: 'png', success, fail }, that))
    canvasImgUrl.value = tempFilePath
  }

  return { canvasdraw, canvasImgUrl }
}
