import { expect } from 'vitest'
import { test } from './phone'

test('logs in once with the host\'s token, and binds a referrer', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  const token = phone.storage.get('token')
  await phone.screen('pages/tabbar/index')
  phone.storage.clear()
  await phone.restart()
  await phone.screen('pages/tabbar/index')
  phone.run('uni.navigateTo({ url: "/pages/public/account/supperAppLogin" })')
  const login = await phone.screen('pages/public/account/supperAppLogin')
  const button = login.getByText('手机号一键登录')
  await login.waitForSelector('text=我已阅读并同意')
  await button.click()
  await expect.poll(() => phone.toasts.join()).toContain('请先阅读并同意')

  await login.locator('text=我已阅读并同意').click({ position: { x: 4, y: 4 } })
  for (const taps of [1, 2, 3, 4]) {
    await button.click()
    await expect.poll(() => phone.hostEvents.length).toBe(taps)
  }
  expect(phone.hostEvents[0]).toEqual({ event: 'tokenLogin', data: { msg: 'sendAutoLogin' } })
  phone.replyAsHost('')
  phone.replyAsHost({ errMsg: 'cancelled' })
  expect(phone.storage.has('token')).toBe(false)
  phone.replyAsHost(token)
  phone.replyAsHost('a second token')
  expect(phone.storage.get('token')).toBe(token)

  const binding = await phone.screen('pages/public/account/bindRecommender')
  for (const [referrer, message] of [['13800138000', '不能绑定自己'], ['13900139000', '绑定成功']]) {
    await binding.fill('input', referrer)
    await binding.click('uni-button')
    await expect.poll(() => phone.toasts.join()).toContain(message)
  }
  await phone.screen('pages/tabbar/index')
  await expect.poll(() => phone.storage.get('userInfo')).toContain('13900139000')
})

test('the app of one store starts with that store\'s page', async ({ start }) => {
  const phone = await start({ storage: { storeId: '2' } })
  const home = await phone.screen('pages/tabbar/index')
  await home.waitForSelector('[data-test=share]')
  await home.waitForSelector('[data-test=goods]')
  await home.click('text=酒水茶饮')
  await home.locator('[data-test=goods]', { hasText: '龙井' }).first().click()
  await phone.screen('pages/classify/goods/info/index')
  phone.back()
  await (await phone.screen('pages/tabbar/index')).click('[data-test=share]')
  await phone.screen('pages/public/account/appLogin')
})
