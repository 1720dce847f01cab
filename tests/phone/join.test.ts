/*
 * Fills in a whole shop application on the phone and sends it. Photos come first, because the
 * licence and the identity card fill further fields by themselves; the typed and chosen fields
 * follow. The test then tries to leave without sending, removes a required photo to see the
 * submission refused, and puts it back. Each step waits for its result on the form, since uploads
 * and checks answer later than the tap.
 */
import type { Locator } from 'playwright-core'
import { expect } from 'vitest'
import { album, pickFirst } from './album'
import { openForm } from './open-join-form'
import { test } from './phone'

test('applies the classic way with photos from the album', { timeout: 240_000 }, async ({ start }) => {
  const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><circle cx="20" cy="15" r="12"/></svg>'
  const phone = await start({ loggedIn: true, plus: album({ 'a.svg': svg, 'b.svg': svg, 'c.svg': svg, 'd.svg': svg }) })
  const form = await openForm(phone, 1)
  const pictures = (label: string) => form.row(label).locator('[data-test=picture]')
  const adder = (label: string) => form.row(label).locator('[data-test=add-picture]')

  // For every photo but the very first, which goes through `pickFirst`.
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
  // `nth` counts from zero, so this waits for the third picture. The album hands over four, and
  // the count further down shows that three are kept.
  await pictures('店铺门头照').nth(2).waitFor()
  await fromAlbum(adder('营业执照'))
  // Nobody types this number: it appears some time after the licence's photo is picked, hence the
  // poll. The name from the identity card arrives the same way.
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
  // Back on an unsent form asks first. Answering with cancel stays, and the counts below show that
  // no photo was lost.
  phone.back()
  expect(await phone.answer('取消')).toContain('还没有提交')
  expect(await Promise.all(['店铺头像', '店铺门头照', '营业执照'].map(label => pictures(label).count()))).toEqual([1, 3, 1])

  // A photo that was removed is gone from the application too
  await pictures('店铺头像').locator('[data-test=remove-picture]').click()
  await adder('店铺头像').waitFor()
  await form.row('商务手机号').scrollIntoViewIfNeeded()
  await form.tap('提交资料')
  await expect.poll(() => phone.toasts).toContain('请上传店铺头像')
  await expect.poll(async () => (await form.row('店铺头像').boundingBox())!.y).toBeGreaterThan(-1) // it was far above
  await fromAlbum(adder('店铺头像'))
  await pictures('店铺头像').waitFor()
  await expect.poll(() => phone.openRequests.size).toBe(0) // the phone number is checked
  await form.tap('提交资料')
  await (await phone.screen('pages/store/join/success')).getByText('店铺正在审核中').waitFor()
  phone.back()
  await phone.screen('pages/tabbar/index') // the application lies no longer beneath its result
})
