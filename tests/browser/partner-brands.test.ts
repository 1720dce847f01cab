/*
 * Tests orders that begin on a partner's page framed within the app and end at the app's own
 * cashier. A click in the frame hands over an order number, the app opens its payment page for it,
 * and the books tell what was taken. Further tests look at which window may open the cashier, how
 * order details differ by state, and how a marker follows its map.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { readBooks } from '../money-faults'
import { logIn, openApp, test } from './app'
import { part } from './steps'

/**
 * The cashier of a payment is framed as well. The start of the frame's name tells the partner's
 * page from it.
 */
const partner = (page: Page) => page.frameLocator('iframe[name^=web-frame]')

async function order(page: Page, name: string) {
  await openApp(page, '/pages/tools/brandAggregation/nearbyStore?id=12')
  await partner(page).locator('section', { hasText: name }).getByText('下单').click()
}

test('a meal is ordered on the partner\'s page, paid less an offer, and found among its orders', async ({ page }) => {
  await logIn(page)
  await order(page, '脆脆堡')
  await expect.poll(() => part(page, 'to-pay').textContent()).toBe('￥31.2')
  // The offer takes 5 off, from 31.2 to 26.2. The modes clicked next exclude one another, so the
  // later one alone stays marked.
  await part(page, 'offer').click()
  await part(page, 'pay-WX').click()
  await part(page, 'pay-SYS').click()
  expect(await page.locator('[data-test^=pay-][aria-checked=true]').count()).toBe(1)
  expect(await part(page, 'to-pay').textContent()).toBe('￥26.2')
  await part(page, 'submit').click()
  // The password sheet shows the amount with two decimals. Seeing it means that the sheet is up,
  // and the digits can be typed.
  await page.getByText('￥26.20').locator('visible=true').waitFor()
  await page.keyboard.type('123456')
  await page.getByText('订单列表').waitFor()
  await page.getByText('订单列表').click()
  await partner(page).locator('section').first().getByText('已支付').waitFor()
  expect((await readBooks(page)).paid).toEqual([26.2])
})

test('a hotel is paid from the balance and through a provider together', async ({ page }) => {
  await logIn(page)
  await order(page, '栖岸酒店')
  await part(page, 'pay-SYS').click()
  await part(page, 'submit').click()
  // The balance does not cover the whole price, so submitting with it alone asks for a second mode
  // instead of paying.
  await page.getByText('请选择三方支付方式').waitFor()
  await part(page, 'pay-ZFB').click()
  await part(page, 'submit').click()
  await part(page, 'password').waitFor()
  await page.keyboard.type('123456')
  await page.frameLocator('iframe').getByText('确认付款').click()
  await page.waitForURL(/brandAggregation\/success\?id=PAY\d+&name=HOTEL_MOBILE_PAY&code=HOTEL/)
  // The price of 268 is split: 53.6 leaves the balance and 214.4 goes through the provider.
  expect(await readBooks(page)).toMatchObject({ movements: [{ amount: -53.6 }], paid: [214.4] })
})

test('only the partner\'s own page opens the cashier', async ({ page }) => {
  // Runs inside the window it is evaluated in, so it may use nothing but its argument and that
  // window's globals. The message carries two entries, and the address at the end shows that the
  // first one counts.
  const post = (orderNo: string) => top!.postMessage({ type: 'WEB_INVOKE_APPSERVICE', data: { name: 'postMessage', arg: [{ orderNo, more: 1 }, { orderNo: 'second' }] } }, '*')
  const { token } = await (await page.request.post('/demo/login')).json()
  await page.addInitScript(token => window === top && localStorage.setItem('token', token), token) // `logIn` runs in every frame, and one here has no storage
  await openApp(page, '/pages/tools/brandAggregation/nearbyStore?id=12')
  await partner(page).locator('section').first().waitFor()
  // The main frame comes first in the list, so the second is the partner's.
  const [, frame] = page.frames()
  const url = frame.url()

  // Each sender uses an order number of its own. Had one of the wrong windows been heard, the
  // final address would carry its number instead of 'own'.
  await page.evaluate(post, 'from-another-window')
  // The same frame, after it has gone to a page that has an origin of its own
  await page.route('**/elsewhere.html', route => route.fulfill({ contentType: 'text/html', headers: { 'content-security-policy': 'sandbox allow-scripts' }, body: '' }))
  // The sandbox header leaves out allow-same-origin, which gives the document an opaque origin
  // although its address has not changed host.
  await frame.goto(new URL('/elsewhere.html', url).href)
  await frame.evaluate(post, 'from-another-origin')
  // Playwright loses its hold of a frame that comes back from there: this one is led back by its page
  await page.locator('iframe').evaluate((frame, url) => void ((frame as HTMLIFrameElement).src = url), url)
  await partner(page).locator('section').first().waitFor()
  await page.frames()[1].evaluate(post, 'own')
  await page.waitForURL(/brandAggregation\/pay/)
  expect(page.url()).toMatch(/pay\?orderNo=own$/)
})

test('an order shows its time to pay, its pick-up number or its coupons', async ({ page }) => {
  await logIn(page)
  // Successive orders differ in the address by little more than their id, so a reload makes the
  // page start afresh for each.
  const open = (id: string) => openApp(page, `/pages/systemPay/brandAggregation/orderDetails?id=${id}&name=CATERING_BRAND_PAY`).then(() => page.reload())
  await open('HB1003')
  await page.getByText(/2\d:\d\d内未支付，订单自动取消/).waitFor()
  expect(await part(page, 'pickup').count()).toBe(0)
  await open('HB1002')
  await part(page, 'pickup').getByText('A021,A022').waitFor()
  await open('HB1001')
  await part(page, 'next').click()
  // The second coupon has come into view when the hint lies in the left half of a screen 390 wide.
  await expect.poll(async () => (await page.getByText('请向右滑查看上一个券码').boundingBox())!.x).toBeLessThan(195)
})

test('the marker of a place moves with the map', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/tools/brandAggregation/map?lat=28.1&lng=112.9')
  const marker = page.locator('img[src*=markerDefault]')
  // A precision of -1 allows a difference of less than 5, so from 190 to 200. The box is null
  // while the marker is not drawn, and the poll tries again.
  await expect.poll(async () => (await marker.boundingBox())?.x).toBeCloseTo(195, -1)
  await page.mouse.move(300, 600)
  await page.mouse.down()
  // Dragging 100 to the left should take the marker from about 195 to about 95, well below the
  // limit of 150.
  await page.mouse.move(200, 600, { steps: 5 })
  await expect.poll(async () => (await marker.boundingBox())?.x).toBeLessThan(150)
})
