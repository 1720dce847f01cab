import { expect } from 'vitest'
import { test } from './phone'

test('adds an address from the map, and changes its region', async ({ start }) => {
  const phone = await start({ loggedIn: true, settings: { addressFormMode: 'map' } })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.setStorageSync('userGeolocation', { latitude: 28.084, longitude: 112.913 })`)
  phone.run(`uni.navigateTo({ url: '/pages/user/receivingAddress/index' })`)
  await (await phone.screen('pages/user/receivingAddress/index')).click('text=添加新地址')

  const form = await phone.screen('pages/user/receivingAddress/binding')
  await form.bringToFront()
  await form.click('[data-test=pick-place]')
  const places = await phone.screen('pages/user/receivingAddress/nearbyAddress')
  await places.bringToFront()
  await places.locator('canvas, #components-app-map > *').first().waitFor()
  await places.click('text=云麓花园')

  await phone.screen('pages/user/receivingAddress/binding')
  await form.bringToFront()
  const region = form.locator('[data-test=region-field]')
  await expect.poll(() => region.textContent()).toContain('稻香镇')
  await region.click()
  for (const name of ['湖南省', '长沙市', '天心区', '坡子街街道'])
    await form.locator('[data-test=region]').getByText(name, { exact: true }).click()
  await expect.poll(() => region.textContent()).toBe('湖南省 长沙市 天心区 坡子街街道')
  await form.locator('input').nth(0).fill('周周')
  await form.locator('input').nth(1).fill('13711112222')
  await form.click('text=保存')
  const list = await phone.screen('pages/user/receivingAddress/index')
  await list.getByText('坡子街街道').waitFor()
  expect(phone.toasts).toEqual(['添加成功'])
})
