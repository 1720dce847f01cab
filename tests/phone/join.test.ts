import type { Locator } from 'playwright-core'
import type { startPhone } from './phone'
import { expect } from 'vitest'
import { joinForm } from '../join-form'
import { album, pickFirst } from './album'
import { test } from './phone'

const route = 'pages/store/join/join'

async function openForm(phone: Awaited<ReturnType<typeof startPhone>>, joinType: 1 | 2) {
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/${route}?type=2&joinType=${joinType}' })`)
  const page = await phone.screen(route)
  const form = joinForm(page)

  async function pickPlace(label: string) {
    await form.open(label)
    const map = await phone.screen('pages/store/map')
    await map.locator('[data-test=place]').first().click()
    await map.click('[data-test=confirm]')
    await phone.screen(route)
  }

  return { ...form, page, pickPlace }
}

test('applies the classic way with photos from the album', { timeout: 240_000 }, async ({ start }) => {
  const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><circle cx="20" cy="15" r="12"/></svg>'
  const phone = await start({ loggedIn: true, plus: album({ 'a.svg': svg, 'b.svg': svg, 'c.svg': svg, 'd.svg': svg }) })
  const form = await openForm(phone, 1)
  const pictures = (label: string) => form.row(label).locator('[data-test=picture]')
  const adder = (label: string) => form.row(label).locator('[data-test=add-picture]')

  async function fromAlbum(box: Locator) {
    await box.click()
    await phone.answer('从相册选择')
  }

  await form.select('营业范围')
  await form.tap('下一步')

  // The album hands over four each time
  await adder('店铺头像').click()
  await pickFirst(phone)
  await pictures('店铺头像').waitFor()
  await fromAlbum(adder('店铺门头照'))
  await pictures('店铺门头照').nth(2).waitFor()
  await fromAlbum(adder('营业执照'))
  await expect.poll(() => form.valueOf('统一社会信用代码')).toBe('91430104MA4DEM0001')
  await fromAlbum(form.page.locator('[data-test=card-side]').first())
  await expect.poll(() => form.valueOf('法人姓名')).toBe('林小满')

  await form.fill({ 店铺名称: '小满食堂', 店主姓名: '林小满', 店主电话: '13900139000', 商务手机号: '13700000000' })
  await form.row('店主电话').getByText('该手机号已绑定其他店铺').waitFor()
  await form.fill({ 店主电话: '13711112222' })
  await form.select('执照类型')
  await form.region('营业执照注册地址', '湖南省', '长沙市', '浏阳市')
  await form.pickPlace('实际经营地址')
  await form.select('赠予折扣')
  await form.tap('我已阅读并同意')
  phone.back()
  expect(await phone.answer('取消')).toContain('还没有提交')
  expect(await Promise.all(['店铺头像', '店铺门头照', '营业执照'].map(label => pictures(label).count()))).toEqual([1, 3, 1])

  // A photo that was removed is gone from the application too
  await pictures('店铺头像').locator('[data-test=remove-picture]').click()
  await adder('店铺头像').waitFor()
  await form.tap('提交资料')
  await expect.poll(() => phone.toasts).toContain('请上传店铺头像')
  await fromAlbum(adder('店铺头像'))
  await pictures('店铺头像').waitFor()
  await expect.poll(() => phone.openRequests.size).toBe(0) // the phone number is checked
  await form.tap('提交资料')
  await (await phone.screen('pages/store/join/success')).getByText('店铺正在审核中').waitFor()
})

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
  for (const [label, list, name] of [['结算银行开户行', 'Bank', '通宝银行'], ['结算银行开户行支行', 'BranchBank', '通宝银行长沙市滨江支行']]) {
    await form.open(label)
    await (await phone.screen(`pages/store/join/selectJinqianba${list}`)).getByText(name).click()
    await phone.screen(route)
  }
  await form.tap('下一步')
  await form.tap('我已阅读并同意')

  await phone.arm([{ path: 'submitJinqianba', drop: true, times: 1 }])
  await form.tap('提交资料')
  await expect.poll(() => phone.toasts).toContain('网络连接不太顺畅')
  expect(drafts()).toBe(6)
  await form.tap('提交资料')
  await (await phone.screen('pages/store/join/success')).getByText('店铺正在审核中').waitFor()
  expect(drafts()).toBe(0)
})
