import { settings } from '@/common/settings'

/** Channels that a phone can pay through. */
export const mobilePayChannels = ['WX,ZFB,SAND,YABAND,STRIPE,JINQIANBA,FAST,SHOUXIN', ...settings.extraPayChannels].join(',')

/** Through these the money comes later: in person, or by a bank transfer. */
const laterChannels = ',OFFLINE,CASH'

export const allPayChannels = `${mobilePayChannels}${laterChannels},UIPAY,HJJH`

/** The channels that a list of pay modes asks for. */
export function requestedChannels({ isTrace, isMobilePay, atOnce, isSystem = true }: Partial<Record<'isTrace' | 'isMobilePay' | 'atOnce' | 'isSystem', boolean>>) {
  if (isMobilePay)
    return mobilePayChannels
  if (isTrace)
    return 'WX'
  const channels = atOnce ? allPayChannels.replace(laterChannels, '') : allPayChannels
  return isSystem ? `${channels},SYS` : channels
}
