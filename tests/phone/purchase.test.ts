import { expect } from 'vitest'
import { test } from './phone'

test('buys something, from the goods page to the paid order', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/systemPay/goods/previewOrder?type=1&skuId=100101&qty=2&receivingType=2' })`)
  const checkout = await phone.screen('pages/systemPay/goods/previewOrder')
  await checkout.click('text=去支付')
  await checkout.bringToFront() // the runtime has opened a view in advance, and the browser draws only the newest at full speed
  for (const digit of '123456')
    await checkout.locator('.sar-keyboard').getByText(digit, { exact: true }).click()
  await (await phone.screen('pages/order/success')).getByText('恭喜您支付成功').waitFor()
  expect(phone.toasts).toEqual([])
})
