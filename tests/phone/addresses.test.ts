import { expect } from 'vitest'
import { test } from './phone'

test('hands a place from the map to the page that asked', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.setStorageSync('userGeolocation', { latitude: 28.084, longitude: 112.913, address_component: { city: '长沙市' } })`)
  phone.run(`uni.navigateTo({ url: '/pages/user/receivingAddress/nearbyAddress', events: { getUserNearbyAddress: place => uni.setStorageSync('picked', place.data.name) } })`)
  const places = await phone.screen('pages/user/receivingAddress/nearbyAddress')
  await places.bringToFront()
  await places.locator('canvas, #components-app-map > *').first().waitFor()
  await places.click('text=云麓花园')
  await phone.screen('pages/tabbar/index')
  expect(phone.run(`uni.getStorageSync('picked')`)).toContain('云麓花园')
})

test('adds an address with its region', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/user/receivingAddress/index' })`)
  await (await phone.screen('pages/user/receivingAddress/index')).click('text=添加新地址')

  const form = await phone.screen('pages/user/receivingAddress/binding')
  await form.bringToFront()
  const region = form.locator('[data-test=region-field]')
  await region.click()
  for (const name of ['湖南省', '长沙市', '天心区', '坡子街街道'])
    await form.locator('[data-test=region]').getByText(name, { exact: true }).click()
  await expect.poll(() => region.textContent()).toBe('湖南省 长沙市 天心区 坡子街街道')
  await form.locator('input').nth(0).fill('周周')
  await form.locator('input').nth(1).fill('13711112222')
  await form.locator('textarea').fill('坡子街 8 号')
  await form.click('text=保存')
  const list = await phone.screen('pages/user/receivingAddress/index')
  await list.getByText('坡子街街道').waitFor()
  expect(phone.toasts).toEqual(['添加成功'])
})
