import type { World } from '../world'
import { Refusal } from '../routes'
import { shopperOf } from './shopper'

/** Other users of the shop, to whom the shopper can give something. */
export const members = [
  { nickname: '阿禾', phone: '13900139000', email: 'ahe@example.com' },
  { nickname: '清风', phone: '13900002210', email: 'qingfeng@example.com' },
  { nickname: '南乔', phone: '13700005608', email: 'nanqiao@example.com' },
]

/** The user whom a request names by phone number or e-mail address. */
export function recipientAsked(world: World, account: unknown) {
  const isNamed = ({ phone, email }: { phone: string, email: string }) => !!account && (account === phone || account === email)
  if (isNamed(shopperOf(world)))
    throw new Refusal('不能转赠给自己')
  const member = members.find(isNamed)
  if (!member)
    throw new Refusal('用户不存在（演示账号 13900139000）')
  return { ...member, maskedPhone: `${member.phone.slice(0, 3)}****${member.phone.slice(-4)}` }
}
