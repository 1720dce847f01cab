import { barcode } from 'sard-uniapp/utils/barcode'

/** A Code 128 barcode as a picture, one unit for each of its finest bars. Undefined for text that has none. */
export function barcodePicture(text: string) {
  try {
    const bars = barcode(text, { format: 'CODE128' }).map(({ data }) => data).join('')
    const path = [...bars.matchAll(/1+/g)].map(({ index, 0: bar }) => `M${index} 0h${bar.length}v1h-${bar.length}z`).join('')
    return `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${bars.length} 1" preserveAspectRatio="none"><path d="${path}"/></svg>`)}`
  }
  catch {}
}
