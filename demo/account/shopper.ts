import type { UserInfo } from '../../src/common/api/user'
import type { Plain } from '../../src/common/utils/code'
import type { World } from '../world'
import { hoursFromNow } from '../catalogue/time'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { issueInviteCode } from './referrals'

type Record = Required<Pick<
  UserInfo,
  | 'userId' | 'nickname' | 'phone' | 'email' | 'photo' | 'salt' | 'parentPhone' | 'time' | 'isPayword' | 'isPhone'
  | 'userSex' | 'userBirthday' | 'levelName' | 'levelNumber' | 'creditScore' | 'countryArea'
>>

export type Shopper = Plain<Record> & { password: string, payPassword: string }

/** Whose world it is: everything in it is theirs. A visitor who registers more accounts gets a world for each. */
export const shopperOf = defineState<Shopper>(world => ({
  userId: '10001',
  nickname: '小满',
  phone: '13800138000',
  email: 'xiaoman@example.com',
  photo: '',
  salt: issueInviteCode(world),
  parentPhone: '',
  time: hoursFromNow(isNewcomer(world) ? 0 : -24 * 412.3),
  isPayword: true,
  isPhone: true,
  userSex: '2',
  userBirthday: '1996-05-20',
  levelName: '黄金会员',
  levelNumber: 2,
  creditScore: isNewcomer(world) ? 0 : 86,
  countryArea: '86',
  password: 'demo123',
  payPassword: '123456',
}))

/** To be asked before anything that needs the pay password is done. */
export function checkPayPassword(world: World, given: unknown) {
  const { payPassword } = shopperOf(world)
  if (!payPassword)
    throw new Refusal('请先设置支付密码')
  if (String(given) !== payPassword)
    throw new Refusal('支付密码错误')
}
