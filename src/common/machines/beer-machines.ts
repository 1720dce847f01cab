import type { BeerDevice } from '@/common/api/machines'
import type { Check } from '@/common/utils/checks'
import { decimal, isAmount } from '@/common/utils/money'

export const hasPlace = ({ btsLat, btsLgt }: BeerDevice) => isAmount(btsLat) && isAmount(btsLgt)

/** "9:30:00" → "09:30". Nothing for what is no time of day. */
export function hourText(time?: string | null) {
  const [, hour, minute] = /^(\d{1,2}):(\d{2})/.exec(time ?? '') ?? []
  return hour ? `${hour.padStart(2, '0')}:${minute}` : ''
}

export function sharingChecks({ userPhone, scale }: { userPhone: string, scale: string }): Check[] {
  return [
    [userPhone, '请输入共享店主账号'],
    [scale, '请输入赠送比例'],
    [decimal(scale).gt(0) && decimal(scale).lte(100), '请设置正确的赠送比例'],
  ]
}
