/*
 * Fills in a store's application over several steps, restarts the app halfway and goes on from the
 * drafts in the phone's storage. The drafts have to outlive both the restart and a failed submit,
 * and go only with a successful one.
 */
import { expect } from 'vitest'
import { openForm, route } from './open-join-form'
import { test } from './phone'

const link = '/demo/pictures/cream/600x600/red-apple.svg'

/** Of an earlier try, for the steps that need a camera. */
const storage = {
  storeJoinStepFormData2: { legalName: '林小满', legalIdcard: '4', legalIdcardAddress: '长沙', legalIdcardFrontImg: link, legalIdcardBackImg: link, idcardInHandImg: link, legalIdcardBegin: '2016-06-08' },
  storeJoinStepFormData3: { licenseImg: link, mchFullName: '小满食品', licenseNo: '9', licenseBegin: '2018-03-15', licenseExpire: '2048-03-14' },
  storeJoinStepFormData5: { storeOuterImg: link, storeFrontImg: link, storeInnerImg: link, accountLicenseImg: link, mccCode: '7213', mccPid: 2, mccName: '水果生鲜' },
}

test('goes on with an application after a restart, and ends its drafts with the submit', { timeout: 240_000 }, async ({ start }) => {
  const phone = await start({ loggedIn: true, storage })
  const drafts = () => [...phone.storage.keys()].filter(key => key.startsWith('storeJoin')).length

  // The first step is filled in by hand both times. The question whether to go on with the draft
  // comes after it, so the second run answers that next.
  async function begin() {
    const form = await openForm(phone, 2)
    await form.select('营业范围')
    await form.select('店铺类型', '企业')
    await form.region('商家地址', '湖南省', '长沙市', '天心区')
    await form.tap('下一步')
    return form
  }

  let form = await begin()
  await form.fill({ 商户简称: '小满', 商户名称: '小满食品', 店主姓名: '林小满', 店主电话: '13711112222', 负责人邮箱: 'a@example.com' })
  await form.region('营业执照地址', '湖南省', '长沙市', '浏阳市')
  await form.pickPlace('营业执照详细地址')
  await form.tap('下一步')
  await form.atStep('法人信息')

  await phone.restart()
  form = await begin()
  expect(await phone.answer('确认')).toContain('是否继续填写')
  await expect.poll(() => form.valueOf('商户简称')).toBe('小满')
  await form.tap('下一步')
  await form.row('证件有效期').getByText('长期').waitFor()
  // Neither step is filled in here: the drafts put into storage at the start hold what they need.
  for (const step of ['营业资质', '结算信息']) {
    await form.tap('下一步')
    await form.atStep(step)
  }

  // Rows with sheets of their own come and go
  await form.select('法人结算账户类型', '对私')
  await form.region('备用结算银行开户行地区', '浙江省', '杭州市')
  await form.row('备用结算银行开户行支行').waitFor()
  await form.select('法人结算账户类型', '对公')
  await form.row('备用结算账户卡号').waitFor({ state: 'hidden' })

  await form.fill({ 结算账户卡号: '6222000011112222333', 结算卡户名: '小满食品', 手机号: '13711112222', 结算银行开户行地址: '人民路 1 号' })
  await form.region('结算银行开户行地区', '湖南省', '长沙市')
  // Each choice is made on a page of its own, whose path ends in the list's name: Bank leads to
  // selectJinqianbaBank. Waiting for the form's route makes sure that it is on top again before
  // the next row is opened.
  for (const [label, list, name] of [['结算银行开户行', 'Bank', '通宝银行'], ['结算银行开户行支行', 'BranchBank', '通宝银行长沙市滨江支行']]) {
    await form.open(label)
    await (await phone.screen(`pages/store/join/selectJinqianba${list}`)).getByText(name).click()
    await phone.screen(route)
  }
  await form.tap('下一步')
  await form.tap('我已阅读并同意')

  // Only the first submit is lost, so the second tap goes through with the same data.
  await phone.arm([{ path: 'submitJinqianba', drop: true, times: 1 }])
  await form.tap('提交资料')
  await expect.poll(() => phone.toasts).toContain('网络连接不太顺畅')
  // After the failure all six drafts are still there. After the success below there are none, so a
  // later application starts empty.
  expect(drafts()).toBe(6)
  await form.tap('提交资料')
  await (await phone.screen('pages/store/join/success')).getByText('店铺正在审核中').waitFor()
  expect(drafts()).toBe(0)
})
