import type { CheckInDay } from '@/common/api/check-in'
import { isCode, isSet } from '@/common/utils/code'

export const hasExtra = ({ extraPint, extraStatus, extraRewardType }: CheckInDay) => !!extraPint && isSet(extraStatus) && isCode(extraRewardType, 1)

/** What a day brings, line by line. `label` is the key of its text. */
export function rewardsOf(day: CheckInDay | undefined, accounts: { strategy: string, name: string }[], currencySign: string) {
  const line = (label: string, amount?: number, strategy?: string) => ({
    label,
    amount: `${strategy === 'yue' ? currencySign : ''} ${amount ?? ''}`.trim(),
    account: accounts.find(account => account.strategy === strategy)?.name ?? '',
  })
  if (!day)
    return []
  return [line('checkin.签到奖励', day.pint, day.rewardWhither), ...hasExtra(day) ? [line('checkin.连续签到奖励', day.extraPint, day.extraRewardWhither)] : []]
}
