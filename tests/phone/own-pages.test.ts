/*
 * Walks through the shopper's own pages: proving an identity, tidying collections and footprints,
 * sending feedback and changing the profile. Photos come from an `album` with one tiny picture. As
 * each test has a new phone, the first photo in it goes through `pickFirst`, which also grants the
 * permissions; later ones need only the choice of the album.
 */
import type { startPhone } from './phone'
import { expect } from 'vitest'
import { album } from './album'
import { test } from './phone'

const picture = '<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"/>'

type Phone = Awaited<ReturnType<typeof startPhone>>

/** The system asks for its permissions before the first picture. */
async function pickFirst(phone: Phone) {
  // The questions come one after the other, so their order here matters.
  for (const permission of ['读取权限', '摄像头权限'])
    expect(await phone.answer('确定')).toContain(permission)
  await phone.answer('从相册选择')
}

test('verifies who the shopper is', async ({ start }) => {
  // The first request for the shopper's identity is answered with nothing, so the page offers an
  // empty form. The fault applies once, and later requests get the real answer.
  const phone = await start({ loggedIn: true, plus: album({ 'card.svg': picture }), faults: [{ path: 'realName/info', answer: { code: 200, data: null }, times: 1 }] })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/public/realName/index' })`)
  const form = await phone.screen('pages/public/realName/index')
  const sides = form.locator('[data-test=card-side]')
  await sides.first().click()
  await phone.answer('同意')
  await pickFirst(phone)
  await sides.first().locator('uni-image').waitFor()
  await sides.last().click()
  // No permissions are asked any more, so `pickFirst` would wait for questions that do not come.
  await phone.answer('从相册选择')
  await sides.last().locator('uni-image').waitFor()
  for (const [field, text] of Object.entries({ realName: '林小满', linkPhone: '13800138000', idcard: '430104199605200028' }))
    await form.locator(`[data-test=${field}] input`).fill(text)
  await phone.arm([{ path: 'authen', answer: { code: 200 } }]) // the demo's shopper is verified already
  await form.click('text=提交信息')
  await form.getByText('实名认证成功').waitFor()
})

test('removes collections and footprints, and sends feedback', async ({ start }) => {
  const phone = await start({ loggedIn: true, plus: album({ 'photo.svg': picture }) })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/user/collect/index' })`)
  const collected = await phone.screen('pages/user/collect/index')
  await collected.click('[data-test=edit]')
  await collected.locator('[data-test=tick]').first().click()
  await collected.click('[data-test=delete]')
  await phone.answer('确认')
  // Three goods remain after one was deleted.
  await expect.poll(() => collected.locator('[data-test=goods]').count()).toBe(3)
  phone.back()

  phone.run(`uni.navigateTo({ url: '/pages/user/footmark' })`)
  const seen = await phone.screen('pages/user/footmark')
  // Read anew on each call, so the poll below can tell when another item has moved to the top.
  const newest = () => seen.locator('[data-test=goods]').first().textContent()
  const goods = await newest()
  await seen.locator('[data-test=delete]').first().click()
  await phone.answer('确认')
  await expect.poll(newest).not.toBe(goods)
  await seen.click('text=清空足迹')
  await phone.answer('确认')
  await seen.getByText('暂无记录').waitFor()

  phone.run(`uni.navigateTo({ url: '/pages/user/feedback' })`)
  const feedback = await phone.screen('pages/user/feedback')
  await feedback.locator('textarea').fill('很好用')
  await feedback.click('[data-test=add-picture]')
  await pickFirst(phone)
  await feedback.waitForSelector('[data-test=picture]')
  await feedback.click('uni-button')
  // Sending closes the form, and the page from which it was opened shows again.
  await phone.screen('pages/user/footmark')
})

test('changes the profile', async ({ start }) => {
  const phone = await start({ loggedIn: true, plus: album({ 'me.svg': picture }) })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/public/setting/index' })`)
  const settings = await phone.screen('pages/public/setting/index')
  await settings.click('text=性别')
  await settings.click('text=女')
  await settings.locator('.card').first().getByText('女', { exact: true }).waitFor()
  await settings.click('text=生日')
  await settings.click('uni-button:visible:has-text("确认")')
  await settings.click('text=头像')
  await pickFirst(phone)
  // The address shows that the picture now comes from the server's uploads and not from the
  // phone's album.
  await settings.waitForSelector('uni-image img[src*="uploads"]', { state: 'attached' })
  await settings.click('text=昵称')
  const edit = await phone.screen('pages/public/setting/edit')
  await edit.locator('input').fill('小小满')
  await edit.click('text=保存')
  // Saving leads back to the settings, which must show the new name without being opened again.
  await (await phone.screen('pages/public/setting/index')).getByText('小小满').waitFor()
  await settings.click('text=系统语言设置')
  await settings.click('text=English')
  await settings.getByText('Log Out').waitFor()
})
