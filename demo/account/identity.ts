import type { World } from '../world'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

export interface Identity {
  /** 0 not asked for, 1 in review, 2 verified, 3 rejected. */
  status: number
  realName?: string
  idcard?: string
  linkPhone?: string
  remark?: string
}

/** The demo's shopper has withdrawn money before, and so is verified. Whoever registers is not. */
export const identityOf = defineState((world): Identity => isNewcomer(world)
  ? { status: 0 }
  : { status: 2, realName: '林小满', idcard: '440305199605200020', linkPhone: '13800138000' })

/** Whether the shop has its provider read ID cards and sign bank cards. */
export const providerOf = defineState(() => ({ isOn: true }))

export function checkIdentity(world: World) {
  if (identityOf(world).status !== 2)
    throw new Refusal('请先完成实名认证')
}
