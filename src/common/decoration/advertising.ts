import type { LayoutLink } from '@/common/api/layout'
import { isCode } from '@/common/utils/code'

/** A page's advertisement. */
export interface AdvertisingSetting {
  openAd?: boolean
  imgUrl?: string
  /** 1 shows each picture once; anything else shows it `count` times a day. */
  showType?: number | string
  count?: number | string
  link?: LayoutLink
  /** Times it was shown on `showDate`. */
  frequency?: number
  showDate?: string
}

/** The advertisement to show now and to remember, if one is due. */
export function dueAdvertising(setting: AdvertisingSetting, shown: AdvertisingSetting | undefined, today: string): AdvertisingSetting | undefined {
  const isNew = shown?.imgUrl !== setting.imgUrl
  if (isCode(setting.showType, 1))
    return isNew ? setting : undefined
  const frequency = isNew || shown?.showDate !== today ? 0 : shown.frequency ?? 0
  return frequency < Number(setting.count) ? { ...setting, frequency: frequency + 1, showDate: today } : undefined
}
