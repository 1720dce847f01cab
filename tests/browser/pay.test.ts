/*
 * Takes an order of goods through the modes of payment and disturbs it on the way: lost networks,
 * expired logins, closed apps, wrong passwords and codes. Each payment starts from the same
 * checkout, so tests differ in the mode, the fault and the moment at which the fault is armed.
 * Faults come after the order is placed and strike the request that asks for the result or
 * confirms the payment. Success on the screen is not enough: the books must also show one payment
 * of the right amount.
 */
import type { Page } from 'playwright-core'
import { describe, expect } from 'vitest'
import { readBooks } from '../money-faults'
import { arm, logIn, openApp, test } from './app'
import { part } from './steps'

/** Orders something, to be paid with this mode. That the checkout stands inside another page is for no link to say. */
async function order(page: Page, mode: string) {
  await logIn(page)
  await openApp(page, '/pages/systemPay/goods/previewOrder?type=1&skuId=100101&qty=1&receivingType=2&notPage=1')
  // The label appears on the button when the checkout is ready for paying, and a mode chosen
  // before that could be lost.
  await part(page, 'submit').getByText('去支付').waitFor()
  // Modes other than these three are folded away and have to be revealed before they can be
  // clicked.
  if (!['SYS', 'WX', 'ZFB'].includes(mode))
    await page.getByText('更多支付方式').click()
  await part(page, `pay-${mode}`).click()
  await part(page, 'submit').click()
}

/** Decides in the provider's app, which lies over the page. */
const decide = (page: Page, button: '确认付款' | '银行拒绝' | '放弃付款') => page.frameLocator('iframe').getByText(button).click()

/**
 * Taps the keys on the screen one at a time. The password may be given in pieces, since nothing is
 * cleared between two calls.
 */
async function tapPassword(page: Page, password: string) {
  for (const digit of password)
    await page.locator('.sar-keyboard').getByText(digit, { exact: true }).click()
}

async function logInAgain(page: Page) {
  // Clicks near the top left corner, as the middle of the line may hold a link to the terms rather
  // than the box to tick.
  await page.getByText('我已阅读并同意').click({ position: { x: 4, y: 4 } })
  await page.locator('input:visible').nth(0).fill('13800138000')
  await page.locator('input:visible').nth(1).fill('demo123')
  await page.locator('uni-button:visible').getByText('登录').click()
}

/** Nothing was ordered or paid twice, and no other amount than the order's. */
async function expectOnePayment(page: Page) {
  // The newest order comes first. Its amount has to differ from the one before it, or a second
  // order for the same goods could have been placed unnoticed.
  const { orders: [latest, former], paid } = await readBooks(page)
  expect(paid).toEqual([latest.money])
  expect(former.money).not.toBe(latest.money)
}

const status = 'order/api/pay/result'

// The tests of this group run side by side and spend long in waiting, which is why they get a
// minute each.
describe.concurrent('a payment in WeChat', { timeout: 60_000 }, () => {
  test('a network that stays down: the payment is watched, and never called a failure', async ({ page }) => {
    await order(page, 'WX')
    // Without a number of times the fault lasts until the list is replaced, so the result cannot
    // be learned however often it is asked for.
    await arm(page, [{ path: status, drop: true }])
    await decide(page, '确认付款')
    await page.getByText('付款确认中').last().waitFor({ timeout: 20_000 })
    // Looked for after the waiting text has appeared, because count() does not wait and would be
    // zero on an unfinished page too.
    expect(await page.getByText('重新支付').count()).toBe(0)
    // An empty list replaces the former faults, and the next question about the result gets
    // through.
    await arm(page, [])
    await page.getByText('恭喜您支付成功').waitFor()
    await expectOnePayment(page)
  })

  test('a login that ends meanwhile: the next one sees the payment through', async ({ page }) => {
    await order(page, 'WX')
    // Once is enough: the first question ends the login, and the requests of the next login are
    // answered normally.
    await arm(page, [{ path: status, answer: { code: 401, msg: '登录已过期，请重新登录' }, times: 1 }])
    await decide(page, '确认付款')
    await logInAgain(page)
    await page.getByText('恭喜您支付成功').waitFor({ timeout: 20_000 })
    await expectOnePayment(page)
  })

  test('an app that is closed: the next start says what became of it', async ({ page, expect }) => {
    await order(page, 'WX')
    await decide(page, '确认付款')
    await part(page, 'settling').waitFor()
    // The app is left only when the books have the payment, so the next start has a finished
    // payment to report.
    await expect.poll(async () => (await readBooks(page)).paid.length, { timeout: 10_000 }).toBe(1)
    // The query makes this a different document address. A change behind the hash alone would not
    // load the app again.
    await page.goto('/?again')
    await page.getByText('您上次的付款已成功').waitFor()
    await expectOnePayment(page)
  })
})

test('an order that was not paid can be read as such, and stays', async ({ page }) => {
  await order(page, 'ZFB')
  await decide(page, '放弃付款')
  await page.getByText('您已取消付款').waitFor()
  const { orders, paid } = await readBooks(page)
  // Status 0 stands for unpaid. The order must still be there, with nothing taken for it.
  expect([orders[0].status, paid]).toEqual([0, []])
})

test('a bank transfer names account and amount, and takes the proof', async ({ page }) => {
  await order(page, 'OFFLINE')
  await page.getByText('6200 0000 1234 5678 900').waitFor()
  const [{ money }] = (await readBooks(page)).orders
  await page.getByText(`￥${money.toFixed(2)}`).last().waitFor()
  // The first attempt has no proof attached and must be turned back with a request for one.
  await page.getByText('提交', { exact: true }).click()
  await page.getByText('请上传付款凭证').waitFor()
  const choosing = page.waitForEvent('filechooser')
  await part(page, 'add-picture').click()
  await (await choosing).setFiles('src/static/images/logo.png')
  await part(page, 'picture').waitFor()
  await page.getByText('提交', { exact: true }).click()
  await page.getByText('提交成功，请等待审核').waitFor()
  // Handing in the proof moves no money in the books, as the transfer is yet to be checked.
  expect((await readBooks(page)).paid).toEqual([])
})

describe('the balance', () => {
  test('needs the right password, and one lost list of accounts alarms nobody', async ({ page }) => {
    const { balance } = await readBooks(page)
    await order(page, 'SYS')
    await part(page, 'password').waitFor()
    // The request for the accounts is dropped once, together with a wrong password. The user
    // should read about the password and not about the lost list.
    await arm(page, [{ path: 'customer/api/account$', drop: true, times: 1 }])
    await tapPassword(page, '654321')
    await page.getByText('支付密码错误').first().waitFor()
    expect((await readBooks(page)).balance).toBe(balance)
    await page.getByText('重新支付').click()
    await part(page, 'submit').getByText('去支付').click()
    // Five digits must not send anything. The pause gives a premature payment the time to reach
    // the books before they are read; the sixth digit then completes the password.
    await tapPassword(page, '12345')
    await page.waitForTimeout(300)
    expect((await readBooks(page)).paid).toEqual([])
    await tapPassword(page, '6')
    await page.getByText('恭喜您支付成功').waitFor()
    await expectOnePayment(page)
  })
})

describe.concurrent('a bank card', { timeout: 60_000 }, () => {
  // The short timeouts make a popup that has gone fail here at once, instead of using up the
  // minute of the whole test.
  async function payWithCard(page: Page, code: string) {
    await part(page, 'bank-code').locator('input').fill(code, { timeout: 3000 })
    await page.getByText('确认', { exact: true }).click({ timeout: 3000 })
  }

  test('pays with the code that its bank has sent; a wrong one leaves room for another', async ({ page }) => {
    await order(page, 'FAST')
    await part(page, 'card').click()
    await payWithCard(page, '000000')
    await page.getByText('验证码错误').waitFor()
    // The popup must outlast the error message: after this pause its field still has to take the
    // second code.
    await page.waitForTimeout(1500)
    await payWithCard(page, '123456')
    await page.getByText('恭喜您支付成功').waitFor()
    await expectOnePayment(page)
  })

  test('whose code was accepted, though the server refused it, has paid when the popup is closed', async ({ page }) => {
    await order(page, 'FAST')
    await part(page, 'card').click()
    // With `after` the server carries out the confirmation first and the refusal replaces its
    // answer, so the money has been taken although the page reads an error.
    await arm(page, [{ path: 'paymentConfirmation', answer: { code: 500, msg: '系统繁忙' }, after: true, times: 1 }])
    await payWithCard(page, '123456')
    await page.getByText('系统繁忙').waitFor()
    // Closing the popup must not be taken for giving up: the order has been paid, and the page has
    // to find that out.
    await page.getByText('取消', { exact: true }).click()
    await page.getByText('恭喜您支付成功').waitFor()
    await expectOnePayment(page)
  })

  test('is bound with a code, and unbound', async ({ page }) => {
    await logIn(page)
    await openApp(page, '/pages/systemPay/fastBankCard/index?payId=4')
    await part(page, 'menu').click()
    // The card that is bound already goes first, so the card found at the end can only be the new
    // one.
    await page.getByText('解除绑定', { exact: true }).click()
    await page.getByText('确认', { exact: true }).click()
    await page.getByText('+去绑定').click()
    await page.getByText('立即绑定').click()
    await page.getByText('请输入持卡人姓名').last().waitFor()

    // Filled in by position among the visible fields, so the answers must stay in the order of the
    // form.
    const answers = ['王小满', '430102199605201234', '6225000011112222', '13800138000']
    for (const [i, answer] of answers.entries())
      await page.locator('input:visible').nth(i).fill(answer)
    await page.getByText('请选择所属银行').click()
    await page.getByText('交通银行').click()
    await page.getByText('请选择银行卡类型').click()
    await page.getByText('借记卡', { exact: true }).click()
    await page.getByText('立即绑定').click()
    // Submitting is refused until a code has been requested, even with the other answers complete.
    await page.getByText('请先获取验证码').waitFor()
    await page.getByText('获取验证码', { exact: true }).click()
    await page.getByText('300秒重新获取').waitFor()
    await page.locator('input:visible').last().fill('123456')
    await page.getByText('立即绑定').click()
    // First and last four digits remain: 6225000011112222 is shown as 6225 **** **** 2222.
    await part(page, 'card').getByText('6225 **** **** 2222').waitFor()
  })
})
