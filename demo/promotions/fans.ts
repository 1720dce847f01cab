/*
 * Lists the people who came through a shopper's code and holds the terms of the reward. Fans who
 * registered in the demo are looked up through their own worlds on each call; the rest are made up
 * from their index and have no `world`. That missing field is how the commission code tells the
 * two kinds apart. The rules text takes its percentage from the same constant as the sums, so the
 * two agree.
 */
import type { FanRecord, TeamMember } from '../../src/common/api/invite'
import type { World } from '../world'
import { inviteReward } from '../account/join-inviter'
import { referralsOf } from '../account/referrals'
import { shopperOf } from '../account/shopper'
import { shopper } from '../catalogue/people'
import { dateTime, dayMs } from '../catalogue/time'
import { publishFile } from '../files'
import { defineState, isNewcomer } from '../world'

type FanFields = Required<Pick<FanRecord & TeamMember, 'userPhoto' | 'userNickname' | 'userName' | 'parentCount' | 'createTime'>>

export interface Fan extends FanFields, Pick<TeamMember, 'levelName'> {
  id: string
  /** The world of a fan who registered in the demo itself. */
  world?: World
}

/**
 * Days since each past fan came; the length of this array sets how many there are.
 */
const daysAgo = [0, 1, 1, 3, 5, 9, 12, 16, 21, 27, 34, 40, 47, 55, 63, 72, 84, 97, 110, 126, 143, 165, 190, 221]

/**
 * A newcomer starts with no past fans. Index 7 has an empty nickname, for which the commission
 * list puts a substitute. Index 1 gets the user name 13911370311. Minutes and seconds, `17 + i`
 * and `59 - i`, stay valid and two digits long up to index 42. A fan of today gets a time just
 * after midnight, since a later hour might not have come yet.
 */
const pastFansOf = defineState((world): Fan[] => (isNewcomer(world) ? [] : daysAgo).map((days, i) => ({
  id: String(20_001 + i),
  userPhoto: shopper(i).photo,
  userNickname: i === 7 ? '' : shopper(i).name,
  userName: `139${String(10_000_000 + i * 1_370_311).slice(-8)}`,
  levelName: ['普通会员', '白银会员', '黄金会员'][i * i % 5 % 3],
  parentCount: i * 7 % 5,
  createTime: `${dateTime(Date.now() - days * dayMs).slice(0, 10)} ${days ? `${10 + i % 12}:${17 + i}:${59 - i}` : '00:00:41'}`,
})))

/** Who came through a shopper's code, the newest first. */
export function fansOf(world: World): Fan[] {
  // The inner `world` is the fan's and hides the inviter's, so `parentCount` is the number of fans
  // that this fan has brought in turn.
  const fresh = referralsOf(world).fans.map(({ world, time }) => {
    const { photo, nickname, phone, email, levelName } = shopperOf(world)
    const parentCount = referralsOf(world).fans.length
    return { id: world.id, userPhoto: photo, userNickname: nickname, userName: phone || email, levelName, parentCount, createTime: dateTime(time), world }
  })
  return [...fresh, ...pastFansOf(world)]
}

export const commissionPercent = 5

export const inviteRules = `<h3>邀请有礼</h3><ol style="line-height:2;">
<li>好友通过您的海报、链接或邀请码注册，即成为您的粉丝，您的余额立得 ${inviteReward} 元。</li>
<li>粉丝每完成一笔订单，您可获得实付金额 ${commissionPercent}% 的佣金，确认收货后到账。</li>
<li>订单取消或退款的，对应佣金同时取消。</li>
<li>每位用户只有一位邀请人，绑定后不能更改。</li></ol>`

/** The background of the invitation, with room for the code that the app draws on it. */
export const inviteBackground = publishFile('invite.svg', {
  type: 'image/svg+xml',
  content: `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="1448" viewBox="0 0 750 1448" font-family="'PingFang SC','Noto Sans CJK SC',sans-serif" text-anchor="middle">
<defs><linearGradient id="ground" x2="0" y2="1"><stop stop-color="#ff4d2e"/><stop offset="1" stop-color="#ffb25e"/></linearGradient></defs>
<rect width="750" height="1448" fill="url(#ground)"/>
<g fill="#fff" opacity=".13"><circle cx="690" cy="90" r="260"/><circle cx="20" cy="520" r="190"/><circle cx="720" cy="1120" r="210"/></g>
<g fill="#ffe08a"><circle cx="96" cy="120" r="20"/><circle cx="664" cy="352" r="26"/><circle cx="70" cy="1040" r="16"/></g>
<text x="375" y="220" font-size="88" font-weight="800" fill="#fff">好物一起享</text>
<text x="375" y="304" font-size="34" fill="#fff3d6">产地直采 · 新人注册即领见面礼</text>
<rect x="125" y="410" width="500" height="600" rx="36" fill="#fff"/>
<text x="375" y="1112" font-size="30" fill="#fff">长按或扫码，和我一起逛</text></svg>`,
})
