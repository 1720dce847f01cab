import type { LayoutLink } from '@/common/api/layout'
import { codeOf, isCode } from './code'
import { safeDecode } from './query'

/** What the shop shows while the app opens. Any field may be missing. */
export interface SplashOption {
  open?: boolean
  /** 1: gone after `timing` seconds. 2: gone three seconds after the last picture was reached. */
  openType?: number | string
  timing?: number
  /** 1: shown when the option has changed. Otherwise on the first `showCount` starts. */
  showType?: number | string
  showCount?: number
  imgList?: { url: string, link?: LayoutLink }[]
  /** How often this phone has shown it. */
  displayedNumber?: number
}

const lastPictureSeconds = 3
const defaultSeconds = 3

const urls = ({ imgList = [] }: SplashOption) => imgList.map(img => img.url)

function hasChanged(option: SplashOption, last: SplashOption) {
  if (codeOf(option.openType) !== codeOf(last.openType))
    return true
  return isCode(option.openType, 1)
    ? urls(option)[0] !== urls(last)[0]
    : urls(option).join() !== urls(last).join()
}

/** Whether the pictures show on this start, and what to remember for the next one. */
export function decideSplash(option: SplashOption, last: SplashOption = {}): { show: boolean, remember?: SplashOption } {
  if (!option.open || !option.imgList?.length)
    return { show: false }
  if (isCode(option.showType, 1))
    return { show: hasChanged(option, last), remember: option }
  const shown = last.displayedNumber || 0
  const show = !shown || shown < (option.showCount ?? 0)
  return show ? { show, remember: { ...option, displayedNumber: shown + 1 } } : { show }
}

/** Seconds until the splash ends once a picture is on screen; nothing while there is more to swipe to. */
export function splashSeconds({ openType, timing = defaultSeconds, imgList = [] }: SplashOption, current: number) {
  if (isCode(openType, 2))
    return current >= imgList.length - 1 ? lastPictureSeconds : undefined
  return current === 0 ? Math.max(1, Math.ceil(timing) || defaultSeconds) : undefined
}

/**
 * The page that a shared link asks for: its path may lack the root, and may have a query of its own. Some links were
 * encoded once more than the others; decoding those, too, would break a value that holds "&".
 */
export function splashTarget(link: string) {
  const url = link.includes('/') ? link : safeDecode(link)
  return url.startsWith('/pages/') ? url : `/pages${url.startsWith('/') ? '' : '/'}${url}`
}
