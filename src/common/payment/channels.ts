import { settings } from '@/common/settings'

/** Channels that a phone can pay through. */
export const mobilePayChannels = ['WX,ZFB,SAND,YABAND,STRIPE,JINQIANBA,FAST,SHOUXIN', ...settings.extraPayChannels].join(',')

export const allPayChannels = `${mobilePayChannels},OFFLINE,CASH,UIPAY,HJJH`

/** The channels that a list of pay modes asks for. */
export function requestedChannels({ isTrace, isMobilePay, isSystem = true }: { isTrace?: boolean, isMobilePay?: boolean, isSystem?: boolean }) {
  if (isMobilePay)
    return mobilePayChannels
  if (isTrace)
    return 'WX'
  return isSystem ? `${allPayChannels},SYS` : allPayChannels
}
