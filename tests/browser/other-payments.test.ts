/*
 * Drives the payments that lie outside the ordinary checkout through a real browser: wallet
 * top-ups, forms, warehouse stock and a card gateway. Most tests log in on the page they need, act
 * on elements found by their test names, and let either the framed cashier or the balance password
 * settle the payment. The outcome is then read twice, from what the page shows and, where money is
 * at stake, from the books behind it. Faults are armed late, just before the password is typed, so
 * that the steps leading up to the payment run undisturbed. The last test turns the roles round
 * and frames the app's result page itself.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { faultOn, readBooks } from '../money-faults'
import { untilStill } from '../screen'
import { arm, openApp, test } from './app'
import { confirmDialog, goBack, openLoggedIn, part, text } from './steps'

/**
 * The cashier is a document of its own inside an iframe, so the locator has to enter the frame
 * first. The click waits for frame and button, which spares callers a wait of their own.
 */
const decide = (page: Page, decision: string) => page.frameLocator('iframe').getByText(decision).click()

const recharge = '/pages/systemPay/wallet/recharge'
const purchase = '/pages/systemPay/yuncang/previewOrder?repertoryId=41&qty=2'

/**
 * The option can be in the document while its sheet still moves, so the click comes after the
 * screen has come to rest.
 */
async function chooseInSheet(page: Page, type: string) {
  await part(page, `pay-${type}`).waitFor()
  await untilStill(page)
  await part(page, `pay-${type}`).click()
}

/**
 * Expects the payment sheet to be open or opening. Typed keys go to whatever listens at that
 * moment and are not repeated, so the keyboard must be visible before the first digit.
 */
async function payFromBalance(page: Page) {
  await chooseInSheet(page, 'SYS')
  await page.locator('.sar-keyboard:visible').first().waitFor()
  await page.keyboard.type('123456')
}

test('the wallet is topped up, with a sound amount only', async ({ page }) => {
  const asked: string[] = []
  // Keeps the body of each matching request in order. A request without a body has null here and
  // is noted as 'status', which tells the questions about the result from the order itself.
  page.on('request', request => /recharge\/(?:balance|result)/.test(request.url()) && asked.push(request.postData() ?? 'status'))
  await openLoggedIn(page, recharge)
  const { balance } = await readBooks(page)
  await part(page, 'pay-WX').click()
  // count() does not wait. The click on the other mode has already shown that the modes are drawn,
  // so a zero means that the balance is not offered for topping itself up.
  expect(await part(page, 'pay-SYS').count()).toBe(0)
  const field = part(page, 'amount').locator('input')
  // Neighbouring rounds expect different toasts. A toast left over from the round before can
  // therefore not satisfy the wait of the next one.
  for (const [typed, toast] of [['0', '请输入正确的金额'], ['', '请输入充值金额'], ['-5', '请输入正确的金额'], ['', '请输入充值金额']]) {
    await field.fill(typed)
    await field.blur()
    await part(page, 'submit').click()
    await page.locator('uni-toast', { hasText: toast }).waitFor()
  }
  expect(asked).toEqual([])

  await field.fill('88.509')
  // The third decimal is cut off, not rounded: 88.509 becomes 88.50 and not 88.51.
  await expect.poll(() => field.inputValue()).toBe('88.50')
  await field.blur()
  // Two quick clicks must still lead to one top-up, which the single entry in the books confirms
  // below.
  await part(page, 'submit').dblclick()
  await decide(page, '确认付款')
  await page.waitForURL(/wallet\/success\?type=1/)
  // The set folds repeated status questions into one entry. Two orders with different request ids
  // would stay two entries and break the comparison. The amount travels as a number, so 88.50
  // arrives as 88.5.
  expect([...new Set(asked)]).toEqual([expect.stringMatching(/^money=88\.5&payId=2&fromType=app&requestId=/), 'status'])
  expect(await readBooks(page)).toMatchObject({ balance: balance + 88.5, paid: [88.5] })
})

test('a form is priced, paid, and found among the form orders', async ({ page }) => {
  await openLoggedIn(page, '/pages/systemPay/layoutForm/index?id=2')
  // A low window makes the form taller than the screen, so that scrolling to its end pushes the
  // first field out of sight.
  await page.setViewportSize({ width: 390, height: 400 })
  const first = part(page, 'field').first()
  await first.waitFor()
  await page.evaluate(() => scrollTo(0, document.body.scrollHeight))
  // The distance is measured from the top of the window: negative means scrolled out above, zero
  // or more means that the page has come back to the field that lacks an answer.
  const place = () => first.evaluate(field => field.getBoundingClientRect().top)
  expect(await place()).toBeLessThan(0)
  await part(page, 'submit').click()
  await expect.poll(() => part(page, 'missing').count()).toBe(2)
  await expect.poll(place).toBeGreaterThanOrEqual(0)
  await part(page, 'field').first().locator('input').fill('周禾')
  for (const choice of ['法式可颂', '帆布围裙', '材料包'])
    await text(page, choice).click()
  await expect.poll(() => part(page, 'total').textContent()).toContain('192.90')
  await part(page, 'submit').click()
  await chooseInSheet(page, 'ZFB')
  // The wait is set up before the decision, as a request that has already gone out would be
  // missed. The order list is opened after the result has been asked for.
  const status = page.waitForRequest(/form\/pay\/result/)
  await decide(page, '确认付款')
  await status
  await text(page, '订单列表').click()
  await part(page, 'form-order').filter({ hasText: '192.90' }).click()
  await text(page, '帆布围裙,材料包').waitFor()
  await text(page, '周禾').waitFor()
  await goBack(page)
  await page.locator('.sar-tabs').getByText('订单', { exact: true }).click()
  // The s flag lets the dots cross line breaks within a row. Comparing with a list of one also
  // demands that no second order is shown.
  await expect.poll(() => part(page, 'order').allTextContents()).toEqual([expect.stringMatching(/刻字信息.*实付/s)])
})

test('a free form is handed in without a payment', async ({ page }) => {
  await openLoggedIn(page, '/pages/tabbar/user')
  await text(page, '入驻申请').click()
  await part(page, 'field').nth(0).locator('input').fill('周禾')
  await part(page, 'field').nth(1).locator('input').fill('13900000000')
  const [request] = await Promise.all([page.waitForRequest(/sysform\/sub/), part(page, 'submit').click()])
  // The keys are compared as a list, so their order in the body counts as well as their names.
  expect(Object.keys(request.postDataJSON())).toEqual(['subType', 'formId', 'list'])
  await page.waitForURL(/tabbar\/user/)
})

test('warehouse stock that was left unpaid is paid on its own page', async ({ page }) => {
  await openLoggedIn(page, `${purchase}&payId=1`)
  await part(page, 'submit').click()
  await chooseInSheet(page, 'WX')
  // Giving up leaves an unpaid order behind and leads to its page, where the second attempt
  // starts.
  await decide(page, '放弃付款')
  await part(page, 'headline').getByText('等待买家付款').waitFor()
  await part(page, 'pay').click()
  await payFromBalance(page)
  await text(page, '查看订单').click()
  await part(page, 'headline').getByText('订单已完成支付').waitFor()
  expect(await part(page, 'order.实付金额').textContent()).toContain('336.00')
  // One amount in the books: the abandoned attempt has taken nothing.
  expect((await readBooks(page)).paid).toEqual([336])
})

test('a warehouse order is not cancelled while its payment may be on its way, unless the user insists', async ({ page }) => {
  const order = '/pages/systemPay/yuncang/order/details/index?id=PAY41010001'
  await openLoggedIn(page, order)
  await part(page, 'pay').click()
  await chooseInSheet(page, 'WX')
  await page.frameLocator('iframe').getByText('确认付款').waitFor()
  await page.reload() // the phone closes the app while its user pays in another
  // After the reload a dialog lies over the page and has to be dismissed before the order can be
  // cancelled.
  await page.click('.uni-modal__btn_default')
  await part(page, 'cancel').click()
  await confirmDialog(page)
  await text(page, '付款还在确认中').waitFor()
  // Agreeing to cancel brings a second question while the payment is open. Declining that one
  // keeps the order, which still waits for its payment.
  await page.click('.uni-modal__btn_default')
  await part(page, 'headline').getByText('等待买家付款').waitFor()
})

test('warehouse stock is bought once when the response is lost, and an unpaid order is cancelled', async ({ page }) => {
  await openLoggedIn(page, purchase)
  await part(page, 'submit').click()
  // The pattern ends with $, which keeps the fault off the pricing request repertory/buy/pre. The
  // purchase itself is carried out, but its response cannot be read.
  await arm(page, [faultOn('repertory/buy$', 'broken JSON')])
  await payFromBalance(page)
  await text(page, '本次操作可能已经成功').waitFor()
  await confirmDialog(page)
  await page.waitForURL(/wallet\/details\?id=yue/)
  await expect.poll(() => part(page, 'record').first().textContent()).toMatch(/云仓寄存装.*-336/s)
  // The purchase appears once in the books although the page never got a readable answer to it.
  expect((await readBooks(page)).paid).toEqual([336])

  await openApp(page, '/pages/systemPay/yuncang/order/details/index?id=PAY41010001')
  await part(page, 'headline').waitFor()
  await part(page, 'cancel').click()
  await confirmDialog(page)
  await page.waitForURL(/order\/success\?type=0/)
  await text(page, '查看订单').click()
  // The amount shows that the order has been drawn. Without this wait the count below would also
  // be zero on a page that is still empty.
  await part(page, 'order.实付金额').waitFor()
  expect(await part(page, 'pay').count()).toBe(0)
})

test('a warehouse order whose payment has no response shows how it stands', async ({ page }) => {
  await openLoggedIn(page, '/pages/systemPay/yuncang/order/details/index?id=PAY41010001')
  await part(page, 'pay').click()
  await arm(page, [faultOn('re/pay', 'broken JSON')])
  await payFromBalance(page)
  await confirmDialog(page)
  await part(page, 'headline').getByText('订单已完成支付').waitFor()
  expect((await readBooks(page)).paid).toEqual([504])
})

test('the card gateway gets the server\'s fields with the billing address', async ({ page }) => {
  await openLoggedIn(page, recharge)
  await part(page, 'amount').locator('input').fill('30')
  await part(page, 'pay-CYBERSOURCE').click()
  await part(page, 'submit').click()
  const fields = page.locator('#cyb-form input[type=text]')
  await fields.first().waitFor()
  expect(await page.locator('#cyb-form form').evaluate((form: HTMLFormElement) => form.checkValidity())).toBe(false)
  expect((await page.locator('#cyb-form button').boundingBox())!.height).toBe(45) // the page's styles reach what it has not drawn itself
  // Quotes and tags go into the text fields, so that the checks below can tell whether they arrive
  // as plain text and are shown again as such.
  for (const field of await fields.all())
    await field.fill('"><b>x')
  await page.selectOption('#bill_to_address_country', 'SG')

  // The request comes from the popup and not from this page, so it is awaited on the context, and
  // before the click that causes it.
  const posted = page.context().waitForEvent('request', request => request.url().includes('demo/cashier'))
  const [gateway] = await Promise.all([page.waitForEvent('popup'), page.click('#cyb-form button')])
  const body = new URLSearchParams((await posted).postData()!)
  // A list of one shows that the field is posted exactly once, with its characters unchanged.
  expect(body.getAll('bill_to_email')).toEqual(['"><b>x'])
  expect(Object.fromEntries(body)).toMatchObject({ amount: '30.00', bill_to_address_country: 'SG', customer_browser_screen_width: '390' })
  await gateway.getByText('确认付款').click()
  await confirmDialog(page)
  await page.waitForURL(/wallet\/success/)

  // The address has been kept and fills the form again. No b element may come of it, which would
  // mean that the text had been read as markup.
  await openApp(page, '/pages/systemPay/cybersource/index')
  expect(await page.inputValue('#bill_to_address_city')).toBe('"><b>x')
  expect(await page.locator('#cyb-form b').count()).toBe(0)
})

test('the result page speaks to the provider\'s page that frames it', async ({ page }) => {
  await page.goto('/demo/cashier?order=PAY0')
  // The listener is in place before the frame is added, or the ready message could be missed. The
  // double click below may send the jump once.
  await page.evaluate(() => {
    const heard: string[] = (window as any).heard = []
    addEventListener('message', ({ data }) => heard.push(data))
    document.body.append(Object.assign(document.createElement('iframe'), { src: '/#/pages/payResult/index', width: '390', height: '600' }))
  })
  await page.frameLocator('iframe').locator('[data-test=confirm]').dblclick()
  await expect.poll(() => page.evaluate(() => (window as any).heard)).toEqual([
    '{"action":"onIframeReady","displayStyle":"SHOW_CUSTOM_PAGE"}',
    `{"action":"jumpOut","jumpOutUrl":"${new URL(page.url()).origin}/mp/#/pages/tabbar/index?outsideOrderId="}`,
  ])
})
