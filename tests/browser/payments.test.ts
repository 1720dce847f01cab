import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { readBooks } from '../money-faults'
import booking from '../routes/booking'
import tickets from '../routes/tickets'
import { startAnew, test } from './app'
import { confirmDialog, part, text, typePassword } from './steps'

interface PayPage {
  /** Below /pages/; `UNPAID` stands for the id of an order that was left unpaid. */
  url: string
  /** The requests that pay, and that price. */
  request: string
  price?: string
  fill?: (page: Page) => Promise<unknown>
  button?: string
}

const route = <Routes extends Record<string, string>>(routes: Routes, path: keyof Routes & `pages/${string}`) => `${path.slice(6)}?${routes[path]}`

const pages: Record<string, PayPage> = {
  'goods': { url: 'systemPay/goods/previewOrder?type=1&skuId=100101&qty=2&receivingType=2', request: 'order/create/one', price: 'query/activity' },
  'a place in a group': { url: 'systemPay/goods/previewGroupOrder?skuId=100301&qty=1&receivingType=2', request: 'order/group/create', price: 'create/one/pre' },
  'an order that was left unpaid': { url: 'systemPay/order/details/index?id=UNPAID', request: 'order/repayments/\\w+', price: 'order/api/main/\\w+', button: '立即付款' },
  'a store\'s cart': { url: 'systemPay/nearby/store/previewOrder?storeId=35', request: 'order/create/basket', price: 'create/basket/pre' },
  'a bill at a counter': { url: 'systemPay/nearby/pay?id=21', request: 'store/pay/money/\\d+', fill: page => page.locator('input:visible').fill('36.5'), button: '立即买单' },
  'a booking': { url: route(booking, 'pages/systemPay/nearby/reservation/previewOrder'), request: 'api/appointment/order', price: 'appointment/order/pre' },
  'warehouse stock': { url: 'systemPay/yuncang/previewOrder?repertoryId=41&qty=2', request: 'repertory/buy', price: 'repertory/buy/pre' },
  'a warehouse order': { url: 'systemPay/yuncang/order/details/index?id=PAY41010001', request: 'repertory/re/pay', price: 'order/detail/\\w+', button: '立即付款' },
  'a keg at a machine': { url: 'systemPay/beerDevice/orderPay?id=7002', request: 'beerOrder/pay', price: 'beerOrder/payInfo' },
  'a vending order': { url: 'systemPay/device/orderPay?id=9001', request: 'thirdOrder/pay/buy', price: 'thirdOrder/detail' },
  'a ticket': { url: route(tickets, 'pages/systemPay/movie/pay'), request: 'create/buyFilm', price: 'pay/previewOrder', fill: page => part(page, 'phone').locator('input').fill('13800138000'), button: '立即支付' },
  'a partner\'s meal': { url: route(tickets, 'pages/systemPay/brandAggregation/pay'), request: 'order/pay', price: 'order/info', button: '马上支付' },
}

/** Chooses the balance on the page or in its sheet, up to the password. */
async function payFromBalance(page: Page, { fill, button = '去支付' }: PayPage) {
  const pay = page.locator('uni-button:visible, [data-test=pay]:visible', { hasText: button })
  await pay.waitFor()
  await fill?.(page)
  await page.waitForLoadState('networkidle')
  const mode = page.locator('[data-test=pay-SYS]:visible').first()
  if (!await mode.isVisible())
    await pay.click()
  if (await mode.getAttribute('aria-checked') !== 'true')
    await mode.click()
  if (await page.locator('[data-test=pay-SYS][aria-checked=true]:visible').count()) // a sheet without marks pays at once
    await pay.click()
  if (button === '立即支付')
    await confirmDialog(page) // tickets are not taken back
  await part(page, 'password').waitFor()
}

const amounts = /"(payMoney|orderMoneyPay|deputyMoneyPay|orderTotalMoney|originalPrice)":"?([\d.]+)"?/g

/** What goes wrong while the password is typed, what the user is told, and how often money is taken. */
const faults: Record<string, { meet: (page: Page, payPage: PayPage) => Promise<unknown>, told: string, paid: number }> = {
  'a response that is lost': {
    meet: (page, { request }) => page.route(new RegExp(`${request}(?:\\?|$)`), route => route.fetch().then(() => route.abort())),
    told: '本次操作可能已经成功',
    paid: 1,
  },
  'a refusal of what was carried out': {
    meet: (page, { request }) => page.route(new RegExp(`${request}(?:\\?|$)`), route => route.fetch().then(() => route.fulfill({ json: { code: 500, msg: '系统繁忙' } }))),
    told: '您的账户余额已减少',
    paid: 1,
  },
  'a price that has risen': {
    meet: async (page, { price }) => price && page.route(new RegExp(`${price}(?:\\?|$)`), async (route) => {
      const response = await route.fetch()
      await route.fulfill({ response, body: (await response.text()).replaceAll(amounts, (_, name, amount) => `"${name}":${Number(amount) + 20}`) })
    }),
    told: '应付金额有变化',
    paid: 0,
  },
}

for (const [name, payPage] of Object.entries(pages)) {
  test.concurrent(`${name}: nothing is paid twice, nor at an amount that nobody saw`, async ({ page }) => {
    for (const [fault, { meet, told, paid }] of Object.entries(faults)) {
      if (fault === 'a price that has risen' && !payPage.price)
        continue
      await startAnew(page)
      const unpaid = (await readBooks(page)).orders.find(({ status }) => Number(status) === 0)!
      await page.goto(`/#/pages/${payPage.url.replace('UNPAID', String(unpaid.id))}`)
      await payFromBalance(page, payPage)
      await meet(page, payPage)
      await typePassword(page)
      await text(page, told).waitFor()
      expect([fault, (await readBooks(page)).paid.length]).toEqual([fault, paid])
      await page.unrouteAll({ behavior: 'ignoreErrors' })
      await confirmDialog(page)
    }
  }, 150_000)
}
