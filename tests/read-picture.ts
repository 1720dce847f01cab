import type { Page } from 'playwright-core'
import jsQR from 'jsqr'

/** A picture's size, the link in its QR code, and whether it is painted up to its far corner. */
export async function readPicture(page: Page, src: string) {
  const { pixels, width, height } = await page.evaluate(async (src) => {
    const picture = Object.assign(new Image(), { src })
    await picture.decode()
    const canvas = Object.assign(document.createElement('canvas'), { width: picture.naturalWidth, height: picture.naturalHeight })
    const context = canvas.getContext('2d')!
    context.drawImage(picture, 0, 0)
    const { data, width, height } = context.getImageData(0, 0, canvas.width, canvas.height)
    return { pixels: new TextDecoder().decode(data.map(value => value >> 1)), width, height } // as text it is transferred much faster
  }, src)
  const data = new Uint8ClampedArray(Buffer.from(pixels)).map(value => value << 1)
  return { link: jsQR(data, width, height)?.data ?? '', width, height, isFilled: data[data.length - 1] > 0 }
}
