/*
 * Tops up the wallet by card and follows the payment across pages: amount and method on the
 * recharge page, then a billing form that the page posts itself, then the question whether it went
 * well, which the app asks once the user goes back.
 */
import { expect } from 'vitest'
import { test } from './phone'

test('posts the billing form from the page\'s own view, and asks afterwards how it went', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run('uni.navigateTo({ url: "/pages/systemPay/wallet/recharge" })')
  const topUp = await phone.screen('pages/systemPay/wallet/recharge')
  await topUp.bringToFront()
  await topUp.locator('[data-test=amount] input').fill('30')
  await topUp.click('[data-test=pay-CYBERSOURCE]')
  await topUp.locator('[data-test=pay-CYBERSOURCE][aria-checked=true]').waitFor()
  await topUp.click('[data-test=submit]')

  const billing = await phone.screen('pages/systemPay/cybersource/index')
  await billing.bringToFront()
  await billing.locator('#bill_to_forename').waitFor()
  for (const field of await billing.locator('#cyb-form input[type=text]').all())
    await field.fill('Lin')
  // Polled, since what is typed reaches the phone's storage some time after the typing.
  await expect.poll(() => JSON.stringify(phone.storage.get('billDate'))).toContain('bill_to_surname')
  // The wait starts together with the click. Begun after it, the wait could miss a request that
  // had already gone out.
  const [posted] = await Promise.all([billing.waitForRequest(/demo\/cashier/), billing.click('#cyb-form button')])
  expect(Object.fromEntries(new URLSearchParams(posted.postData()!))).toMatchObject({ amount: '30.00', bill_to_surname: 'Lin', bill_to_address_country: 'CN' })

  await billing.getByText('确认付款').waitFor()
  phone.back()
  expect(await phone.answer('取消')).toContain('是否支付成功')
})
