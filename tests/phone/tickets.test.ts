import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import routes from '../routes/tickets'
import { untilStill } from '../screen'
import { test } from './phone'

/** Keeps what the script layer sends to a view from now on, and gives its length in characters. */
async function listenToBridge(view: Page) {
  await view.evaluate(() => {
    const { UniViewJSBridge: bridge } = window as any
    const handle = bridge.subscribeHandler
    Object.assign(window, { heard: '' })
    bridge.subscribeHandler = (...message: unknown[]) => {
      (window as any).heard += JSON.stringify(message)
      return handle(...message)
    }
  })
  return () => view.evaluate((): number => (window as any).heard.length)
}

test('a ticket is bought in a hall of 600 seats, where a tap sends the view only what changed', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/tools/movie/pickSeat?${routes['pages/tools/movie/pickSeat']}' })`)
  const hall = await phone.screen('pages/tools/movie/pickSeat')
  await hall.getByText('展开场次').click()
  await hall.locator('[data-test=other-show]').nth(2).click()
  await expect.poll(() => hall.locator('[data-test=hall] .seat:not(.seat-HIDDEN)').count()).toBe(600)

  const width = async () => (await hall.locator('.pan-zoom-content').boundingBox())!.width
  await expect.poll(width).toBe(352)
  // Other seats are sold every day. The first tap only comes closer, and pushes the outer ones off the screen
  const freeSeat = hall.locator('[data-test=hall] .seat-N:nth-child(16)').nth(5)
  await freeSeat.tap()
  await expect.poll(width).toBeCloseTo(3.2 * 352, 0)

  const sent = await listenToBridge(hall)
  await freeSeat.tap()
  const seat = (await hall.locator('[data-test=chosen]').getByText(/排/).textContent())!
  expect(await sent()).toBeGreaterThan(0)
  expect(await sent()).toBeLessThan(3000)
  expect(await width()).toBeCloseTo(3.2 * 352, 0)
  await hall.locator('[data-test=confirm]').click()

  const page = await phone.screen('pages/systemPay/movie/pay')
  await page.locator('[data-test=seats]').getByText(seat).waitFor()
  await page.locator('[data-test=phone] input').fill('13800138000')
  await page.locator('[data-test=pay-SYS]').click()
  await page.locator('[data-test=submit]').click()
  expect(await phone.answer('已读并支付')).toContain('不可退款')
  await page.locator('[data-test=password]').waitFor()
  await untilStill(page)
  for (const digit of '123456')
    await page.locator('.sar-keyboard').getByText(digit, { exact: true }).click()
  await (await phone.screen('pages/order/success')).getByText('恭喜您支付成功').waitFor()
})

test('the partner\'s page opens the cashier, and what it leads to opens without the bridge', async ({ start }) => {
  const phone = await start({ loggedIn: true, faults: [{ path: 'brand/commonUrl', answer: { code: 200, data: { url: 'https://partner.example/home' } } }] })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/tools/brandAggregation/nearbyStore?id=12' })`)
  const view = await phone.screen('pages/tools/brandAggregation/nearbyStore')
  await view.waitForFunction(() => (window as any).embeddedSite?.url)
  phone.run(`var frame = { overrideUrlLoading: (option, leave) => Object.assign(frame, { option, leave }) }`)
  phone.run('getCurrentPages().slice(-1)[0].$getAppWebview().children = () => [frame]')
  await expect.poll(() => phone.run('frame.option?.mode')).toBe('allow')
  phone.run('frame.leave({ url: "https://elsewhere.example/" })')
  const other = await phone.screen('pages/web')
  await expect.poll(() => other.evaluate('window.embeddedSite')).toMatchObject({ url: 'https://elsewhere.example/', style: { plusrequire: 'none' } })
  phone.back()
  await phone.screen('pages/tools/brandAggregation/nearbyStore')

  async function postFrom(url: string, orderNo: string) {
    phone.run(`frame.getURL = () => '${url}'`)
    await view.evaluate(arg => (window as any).plus.webview.postMessageToUniNView({
      type: 'WEB_INVOKE_APPSERVICE',
      args: { data: { name: 'postMessage', arg }, webviewIds: [location.search.slice(1)] },
    }), { orderNo, name: 'CATERING_BRAND_PAY', moduleKey: 'KFC' })
  }
  await postFrom('https://elsewhere.example/', 'HB1001')
  await postFrom('https://partner.example/pay', 'HB1003')
  await (await phone.screen('pages/systemPay/brandAggregation/pay')).locator('[data-test=to-pay]').getByText('31.2').waitFor()
})
