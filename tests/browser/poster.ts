import type { Page } from 'playwright-core'
import jsQR from 'jsqr'

/** The link in the QR code at the lower right of the poster on screen. */
export async function scanPoster(page: Page) {
  const poster = await page.waitForSelector('[data-test=poster] img')
  const { data, width, height } = await poster.evaluate(async (picture: HTMLImageElement) => {
    await picture.decode()
    const canvas = document.createElement('canvas')
    const width = canvas.width = Math.round(picture.naturalWidth * 0.4)
    const height = canvas.height = Math.round(picture.naturalHeight * 0.26)
    const context = canvas.getContext('2d')!
    context.drawImage(picture, width - picture.naturalWidth, height - picture.naturalHeight)
    return { data: [...context.getImageData(0, 0, width, height).data], width, height }
  })
  const code = jsQR(new Uint8ClampedArray(data), width, height)
  return decodeURIComponent(code?.data ?? '')
}
