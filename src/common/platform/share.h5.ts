/** Where the app itself is served; links to its pages begin with it. */
export const appUrl = () => `${location.origin}${location.pathname}#`

/** Browsers have no album: the picture goes to the downloads. */
export function downloadPicture(url: string, name: string) {
  const link = document.createElement('a')
  link.href = url
  link.download = name
  link.click()
}

export const blobUrlOf = async (url: string) => URL.createObjectURL(await (await fetch(url)).blob())
