import { expect } from 'vitest'
import { test } from './phone'

test('a transfer leaves the wallet, and its password stays nowhere on the phone', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/user/wallet/index' })`)
  const wallet = await phone.screen('pages/user/wallet/index')
  await wallet.bringToFront()
  await wallet.locator('[data-test=action]', { hasText: '转账' }).click()

  const form = await phone.screen('pages/user/wallet/transfer')
  await form.bringToFront()
  await form.locator('[data-test=recipient] input').fill('13900139000')
  await form.locator('[data-test=amount] input').fill('80.3')
  await form.getByText('79.90').waitFor()
  await form.locator('[data-test=submit]').click()
  for (const digit of '123456')
    await form.locator('.sar-keyboard').getByText(digit, { exact: true }).click()

  const result = await phone.screen('pages/user/wallet/currencyStatus')
  await result.getByText('79.9').waitFor()
  phone.back()
  await wallet.getByText('1200.2').waitFor()
  await wallet.locator('[data-test=record]', { hasText: '-80.3' }).waitFor()
  expect(JSON.stringify([[...phone.storage], phone.log])).not.toMatch(/\b123456\b/)
})
