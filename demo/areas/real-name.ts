/*
 * Takes in a shopper's identity details and reports how their review stands. A submission is
 * checked in full before `startReview` is called, and asking for the info also calls
 * `hurryReview`. The provider's switch can be read and set here as well.
 */
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { hurryReview, identityOf, providerOf, startReview } from '../account/identity'
import { toPage } from '../decoration/links'
import { fileOf } from '../files'
import { Refusal } from '../routes'

/** Identity verification. */
export const routes: Routes = {
  'GET customer/api/realName/info': ({ world }) => {
    const data = identityOf(world)
    hurryReview(world)
    return { data }
  },
  'POST customer/api/authen': ({ world, data: { realName, idcard, linkPhone, front, back } }) => {
    const { status } = identityOf(world)
    // Status 1 is under review and 2 is verified. Any other status lets the shopper submit, so
    // these two are the only ones that block it.
    if (status === 1 || status === 2)
      throw new Refusal(status === 1 ? '认证正在审核中，请勿重复提交' : '您已完成实名认证')
    if (!realName || !/^\d{17}[\dX]$/i.test(idcard))
      throw new Refusal('姓名或身份证号格式不正确')
    if (!/^\d{6,15}$/.test(linkPhone))
      throw new Refusal('手机号格式不正确')
    // Both sides have to be files that `fileOf` finds under the path without its first character.
    // They are only checked: `startReview` gets the three text fields.
    if (![front, back].every(path => fileOf(String(path).slice(1))))
      throw new Refusal('请上传身份证正反面')
    startReview(world, { realName, idcard, linkPhone })
    return { msg: '提交成功' }
  },
  'GET system/api/basics/ocr/switch': ({ world }) => ({ data: { data: providerOf(world).isOn ? '1' : '0' } }),
  /** The owner's switch, for tests. */
  'POST system/api/demo/ocr/switch': ({ world, data }) => Object.assign(providerOf(world), { isOn: !!data.isOn }),
}

export const services: Service[] = [
  { group: 'account', text: '实名认证', icon: 'idcard-line', link: toPage('/pages/public/realName/index') },
]
