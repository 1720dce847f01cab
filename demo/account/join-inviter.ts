import type { World } from '../world'
import { Refusal } from '../routes'
import { ownerOfInviteCode, referralsOf } from './referrals'
import { shopperOf } from './shopper'
import { moveMoney } from './wallet'

/** What a new fan brings the inviter, in yuan. */
export const inviteReward = 2

/** The account behind an invite code that a request names; none without a code. */
export function inviterAsked(visitor: World, code: unknown) {
  const inviter = code ? ownerOfInviteCode(visitor, code) : undefined
  if (code && !inviter)
    throw new Refusal('邀请码无效')
  return inviter
}

/** Makes an account the fan of another. The first inviter stays. */
export function joinInviter(fan: World, inviter?: World) {
  if (!inviter || inviter === fan || referralsOf(fan).inviter)
    return
  referralsOf(fan).inviter = inviter
  shopperOf(fan).parentPhone = shopperOf(inviter).phone
  referralsOf(inviter).fans.unshift({ world: fan, time: Date.now() })
  moveMoney(inviter, { strategy: 'yue', amount: inviteReward, type: 'reward', remark: `邀请奖励：${shopperOf(fan).nickname}` })
}
