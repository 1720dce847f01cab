import type { RealNameStatus } from '../../src/common/api/real-name'
import type { Plain } from '../../src/common/utils/code'
import type { World } from '../world'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

type Identity = Plain<RealNameStatus>

/** The demo's shopper has withdrawn money before, and so is verified; new ones are not. */
const recordOf = defineState((world): Identity => isNewcomer(world)
  ? { status: 0 }
  : { status: 2, realName: '林小满', idcard: '440305199605200020', linkPhone: '13800138000' })

/** Whatever an ID card's photo shows, the demo sees this on it. */
export const cardOnPhoto = { name: '林小满', num: '430104199605200028' }

const reviewOf = defineState(() => ({ endsAt: 0 }))

/** A review ends by itself: it passes when name and number are those on the photo. */
export function identityOf(world: World) {
  const identity = recordOf(world)
  if (identity.status === 1 && Date.now() >= reviewOf(world).endsAt) {
    const matches = identity.realName === cardOnPhoto.name && identity.idcard === cardOnPhoto.num
    Object.assign(identity, matches ? { status: 2 } : { status: 3, remark: '姓名或身份证号与证件照片不一致，请核对后重新提交' })
  }
  return identity
}

export function startReview(world: World, claim: Pick<Identity, 'realName' | 'idcard' | 'linkPhone'>) {
  Object.assign(recordOf(world), claim, { status: 1, remark: undefined })
  reviewOf(world).endsAt = Date.now() + 30_000
}

/** Once the shopper has seen that the review is under way, it ends soon. */
export function hurryReview(world: World) {
  const review = reviewOf(world)
  review.endsAt = Math.min(review.endsAt, Date.now() + 2000)
}

/** Whether the shop has its provider read ID cards and sign bank cards. */
export const providerOf = defineState(() => ({ isOn: true }))

export function checkIdentity(world: World) {
  if (identityOf(world).status !== 2)
    throw new Refusal('请先完成实名认证')
}
