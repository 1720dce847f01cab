/*
 * Pays a nearby store in two ways of reaching it: by its scanned code, where the first attempt in
 * WeChat is cancelled and the second goes through, and by the nearby tab, where filters and a city
 * lead to a store and a filled cart. The payment is a `native` object whose `request` decides the
 * outcome, while `approve` settles the order with the provider before the app hears of success.
 */
import { expect } from 'vitest'
import { untilStill } from '../screen'
import { native } from './native'
import { test } from './phone'
import { approve } from './provider'

test('a store\'s scanned code is paid in WeChat, after one attempt was given up', async ({ start }) => {
  let attempts = 0
  const payment = native({
    getChannels: (done: (channels: object[]) => void) => done([{ id: 'wxpay' }]),
    async request(_: unknown, order: unknown, done: () => void, failed: (error: object) => void) {
      // The counter is read before it grows: the first call sees 0 and fails, the second sees 1
      // and goes on to pay.
      if (!attempts++)
        return failed({ code: -2, message: 'User canceled' })
      // `phone` is declared further down, which works because the app can request a payment only
      // after `start` has returned it.
      await approve(phone, order) // eslint-disable-line ts/no-use-before-define
      done()
    },
  })
  const phone = await start({ loggedIn: true, plus: { payment } })
  const home = await phone.screen('pages/tabbar/index')
  // The runtime's scanner is a native page with a camera
  phone.run(`uni.scanCode = ({ success }) => success({ result: 'https://m.example.com/#/pages/nearby/pay?id=21' })`)
  await home.click('[data-test=scan]')
  const page = await phone.screen('pages/systemPay/nearby/pay')
  await page.bringToFront()

  // Used once for each attempt. It waits until the page shows the amount, such as 12.00, before
  // submitting, and until the page has stopped moving before tapping the way to pay.
  async function pay(amount: string) {
    await page.locator('[data-test=amount] input').fill(amount)
    await page.getByText(`${amount}.00`).first().waitFor()
    await page.click('[data-test=submit]')
    await page.locator('[data-test=pay-WX]').waitFor()
    await untilStill(page)
    await page.click('[data-test=pay-WX]')
  }
  await pay('12')
  await expect.poll(() => phone.toasts).toContain('您已取消付款')
  // Giving up must leave the amount in place, so the shopper can try again without typing it anew.
  expect(await page.locator('[data-test=amount] input').inputValue()).toBe('12')
  await pay('25')
  const success = await phone.screen('pages/nearby/order/success')
  await expect.poll(() => success.locator('[data-test=paid]').textContent()).toContain('25.00')
  await success.getByText('麦垄手工面包房').waitFor()
})

test('the nearby tab leads to a store whose cart is filled', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await (await phone.screen('pages/tabbar/index')).click('text="附近"')
  const tab = await phone.screen('pages/tabbar/nearby')
  await phone.answer('取消') // no position: the list comes all the same
  await tab.bringToFront()
  await tab.locator('[data-test=store]', { hasText: '长沙市' }).first().waitFor()
  await tab.click('[data-test=filter-sort]')
  await tab.getByText('高价优先').waitFor()
  phone.back() // closes what lies over the page
  await tab.getByText('高价优先').waitFor({ state: 'detached' })
  await tab.click('[data-test=filter-category]')
  await tab.locator('[data-test=filter-panel]').getByText('鲜花绿植').click()
  await tab.click('[data-test=city]')
  const cities = await phone.screen('pages/nearby/city')
  // Being in the document is enough here, as the city may lie far down the list. The letter then
  // brings its section to the top, where y is 0 once rounded.
  await cities.getByText('上海市').waitFor({ state: 'attached' })
  await cities.click('[data-test=letter-S]')
  await expect.poll(async () => Math.round((await cities.locator('#nearbyCity-S').boundingBox())!.y)).toBe(0)
  await cities.getByText('上海市').click()
  await tab.locator('[data-test=store]', { hasText: '上海市' }).getByText('一叶花店').click()

  const store = await phone.screen('pages/nearby/store/info')
  await store.bringToFront()
  await store.locator('[data-test=goods]', { hasText: '向日葵' }).locator('[data-test=choose]').click()
  await store.click('[data-test=add]')
  // The count shows that the goods are in the cart; closing the popup earlier could leave nothing
  // to check out.
  await store.locator('[data-test=count]').waitFor()
  await store.click('[data-test=sku-popup] [data-test=close]')
  await store.getByText('去结算').click()
  const order = await phone.screen('pages/systemPay/nearby/store/previewOrder')
  await expect.poll(() => order.locator('[data-test=to-pay]').textContent()).toContain('29.00')
})
