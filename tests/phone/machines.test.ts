/*
 * Follows the drinks machines and a vending machine through the app: scanning and paying, paying
 * by way of a mini program, renaming and finding on a map, and saving a gift's poster. Each test
 * starts a phone of its own and moves between pages with `phone.run` and `phone.screen`. What a
 * real phone would do natively, such as sharing or writing to the gallery, is played by `native`
 * objects that record what the app hands them.
 */
import { expect } from 'vitest'
import { native } from './native'
import { test } from './phone'
import { approve } from './provider'

test('scans a machine\'s code, and pays the draw from the cellar and the balance', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  // The runtime's scanner is a native page with a camera
  phone.run(`uni.scanCode = ({ success }) => success({ result: 'https://m.example.com/#/pages/systemPay/beerDevice/orderPay?from=m&id=7002/' })`)
  phone.run(`uni.navigateTo({ url: '/pages/tools/beerDevice/index' })`)
  const cellar = await phone.screen('pages/tools/beerDevice/index')
  await cellar.locator('[data-test=cellar]', { hasText: '386' }).waitFor()
  await cellar.getByText('扫码').click()

  const pay = await phone.screen('pages/systemPay/beerDevice/orderPay')
  // The draw costs 428 and the cellar holds 386, which leaves 42 to pay. The deduction is on at
  // first, so the first tap takes it off and shows the full 428, and the second puts it back.
  await pay.locator('[data-test=due]', { hasText: '￥42' }).waitFor()
  await pay.locator('[data-test=deduct]').click()
  await pay.locator('[data-test=due]', { hasText: '￥428' }).waitFor()
  await pay.locator('[data-test=deduct]').click()
  await pay.locator('[data-test=pay-SYS][aria-checked=true]').waitFor()
  await pay.getByText('去支付').click()
  // The digits are tapped one after another on the page's own keyboard, as there is no input to
  // fill.
  for (const digit of '123456')
    await pay.locator('.sar-keyboard').getByText(digit, { exact: true }).click()

  const success = await phone.screen('pages/systemPay/beerDevice/success')
  await expect.poll(() => success.locator('[data-test=receipt]').textContent()).toMatch(/实付金额：42.*抵扣金额：386/)
  phone.back()
  // The pattern is anchored because a plain text filter matches parts, and "0" would also be found
  // in a number such as 10.
  await (await phone.screen('pages/tools/beerDevice/index')).locator('[data-test=cellar]', { hasText: /^0$/ }).waitFor()
})

test('pays a vending order in a mini program', async ({ start }) => {
  const launched: { path: string }[] = []
  // Offers WeChat as the only sharing service and notes each program that the app wants to launch.
  // The noted path is what gets approved later.
  const share = native({ getServices: (done: (services: object[]) => void) => done([{ id: 'weixin', launchMiniProgram: (program: { path: string }) => launched.push(program) }]) })
  const phone = await start({ loggedIn: true, plus: { share } })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/systemPay/device/orderPay?id=9001' })`)
  const pay = await phone.screen('pages/systemPay/device/orderPay')
  await pay.locator('[data-test=pay-JINQIANBA]').click()
  await pay.getByText('去支付').click()
  await expect.poll(() => launched).toHaveLength(1)
  // The payment is approved before the user comes back, so that the answer to the question below
  // is true when the app looks it up.
  await approve(phone, launched[0].path)
  phone.visitAnotherApp()
  expect(await phone.answer('确认')).toBe('是否支付成功？')
  const success = await phone.screen('pages/systemPay/device/success')
  await expect.poll(() => success.locator('[data-test=receipt]').textContent()).toContain('小程序支付')
})

test('an owner renames a machine, and finds it on the map', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/tools/beerDevice/device' })`)
  const list = await phone.screen('pages/tools/beerDevice/device')
  await list.locator('[data-test=rename]').first().click()
  const name = list.locator('[data-test=rename-dialog] input')
  // Waits until the dialog holds the old name, so that the new one replaces it and is not
  // overwritten by it.
  await expect.poll(() => name.inputValue()).toContain('梧桐里')
  await name.fill('吧台机')
  await list.getByText('保存').click()
  await list.locator('[data-test=machine]', { hasText: '吧台机' }).waitFor()

  phone.run(`uni.navigateTo({ url: '/pages/tools/beerDevice/map' })`)
  // The position has to be granted before the map can tell which machine is nearest.
  expect(await phone.answer('确定')).toContain('位置')
  const map = await phone.screen('pages/tools/beerDevice/map')
  // Both texts must stand on the same machine, which proves that the new name reached the map as
  // well.
  await map.locator('[data-test=machine]', { hasText: /吧台机.*离我最近/ }).waitFor()
  await expect.poll(() => map.locator('img[src*="beer/marker"]').count()).toBe(9)
})

test('draws the poster of a gift, and saves it to the album', async ({ start }) => {
  const album: string[] = []
  // `push` returns the new length, so the first saved picture is reported with index 1. The paths
  // stay in `album` for the check below.
  const gallery = native({ save: (path: string, done: (result: object) => void) => done({ index: album.push(path) }) })
  const phone = await start({ loggedIn: true, plus: { gallery } })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/tools/beerDevice/share?id=GF8803' })`)
  const share = await phone.screen('pages/tools/beerDevice/share')
  await share.getByText('保存图片').click()
  expect(await phone.answer('确定')).toMatch(/相册|存储/)
  await expect.poll(() => album).toEqual([expect.stringMatching(/canvas\/\d+\.png$/)])
  /** Of a point on the card, whose gradient is orange. */
  const colour = await share.locator('#share-canvas canvas').evaluate((canvas: HTMLCanvasElement) =>
    [...canvas.getContext('2d')!.getImageData(canvas.width / 2, canvas.height * 0.05, 1, 1).data])
  // Dividing by 50 leaves room for small differences in drawing: red and alpha must be at least
  // 225, green between 125 and 174, blue below 25.
  expect(colour.map(part => Math.round(part / 50))).toEqual([5, 3, 0, 5])
})
