import { onReachBottom } from '@dcloudio/uni-app'

/** Goods are asked for this far before the end of a page: its `onReachBottomDistance`. */
const distance = 800

/** The runtime tells nothing about an end that is reached this soon after the last one. */
const silence = 400

const measure = () => new Promise<{ height: number, isNearEnd: boolean }>((resolve) => {
  uni.createSelectorQuery().selectViewport().scrollOffset((page) => {
    const { scrollTop = 0, scrollHeight = 0 } = page as UniApp.NodeInfo
    resolve({ height: scrollHeight, isNearEnd: scrollTop + uni.getSystemInfoSync().windowHeight + distance >= scrollHeight })
  }).exec()
})

/** Asks for more whenever the end of the page is near. Without the second look a quick finger is left at an end that is none. */
export function useEndlessPage(more: () => Promise<unknown>) {
  async function ask() {
    const before = await measure()
    await more()
    await new Promise(done => setTimeout(done, silence))
    const { height, isNearEnd } = await measure()
    if (isNearEnd && height > before.height)
      ask()
  }
  onReachBottom(() => void ask())
}
