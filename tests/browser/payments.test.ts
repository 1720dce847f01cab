/*
 * Runs one script of faults against a table of pages that can pay from the balance. For each page
 * and fault the data is reset, the page is brought up to the password, the fault is set, and the
 * password sets off the payment. The test then compares the message on the page and the number of
 * payments in the books, and where the same thing could be paid again it opens the page once more
 * to try. Setting the fault last matters: the user has seen an undisturbed price by then. A final
 * test follows one order through several attempts while its first payment stays undecided.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { readBooks } from '../money-faults'
import booking from '../routes/booking'
import tickets from '../routes/tickets'
import { untilStill } from '../screen'
import { arm, hold, startAnew, test } from './app'
import { confirmDialog, part, text, typePassword } from './steps'

/**
 * Describes one page to the shared script. The two request entries are pieces of regular
 * expressions, completed below so that they must reach the end of the path.
 */
interface PayPage {
  /** Below /pages/; `UNPAID` stands for the id of an order that was left unpaid. */
  url: string
  /** The requests that pay, and that price. */
  request: string
  /**
   * Left out where no request brings a price; the fault of the risen price is then skipped.
   */
  price?: string
  /**
   * Enters what the page needs before its button can pay, such as a phone number or the amount of
   * a bill.
   */
  fill?: (page: Page) => Promise<unknown>
  /**
   * The label of the paying button, 去支付 when left out.
   */
  button?: string
  /** Whoever opens the page again buys something else. */
  sellsAnew?: boolean
}

/**
 * Drops the leading 'pages/', six characters, and adds the query stored for that path. The path
 * must be a key of the given routes, so a misspelt one fails the type check.
 */
const route = <Routes extends Record<string, string>>(routes: Routes, path: keyof Routes & `pages/${string}`) => `${path.slice(6)}?${routes[path]}`

const pages: Record<string, PayPage> = {
  'goods': { url: 'systemPay/goods/previewOrder?type=1&skuId=100101&qty=2&receivingType=2', request: 'order/create/one', price: 'query/activity', sellsAnew: true },
  'a place in a group': { url: 'systemPay/goods/previewGroupOrder?skuId=100301&qty=1&receivingType=2', request: 'order/group/create', price: 'create/one/pre', sellsAnew: true },
  'an order that was left unpaid': { url: 'systemPay/order/details/index?id=UNPAID', request: 'order/repayments/\\w+', price: 'order/api/main/\\w+', button: '立即付款' },
  'a store\'s cart': { url: 'systemPay/nearby/store/previewOrder?storeId=35', request: 'order/create/basket', price: 'create/basket/pre', sellsAnew: true },
  'a bill at a counter': { url: 'systemPay/nearby/pay?id=21', request: 'store/pay/money/\\d+', fill: page => page.locator('input:visible').fill('36.5'), button: '立即买单' },
  'a booking': { url: route(booking, 'pages/systemPay/nearby/reservation/previewOrder'), request: 'api/appointment/order', price: 'appointment/order/pre', sellsAnew: true },
  'warehouse stock': { url: 'systemPay/yuncang/previewOrder?repertoryId=41&qty=2', request: 'repertory/buy', price: 'repertory/buy/pre', sellsAnew: true },
  'a warehouse order': { url: 'systemPay/yuncang/order/details/index?id=PAY41010001', request: 'repertory/re/pay', price: 'order/detail/\\w+', button: '立即付款' },
  'a keg at a machine': { url: 'systemPay/beerDevice/orderPay?id=7002', request: 'beerOrder/pay', price: 'beerOrder/payInfo' },
  'a vending order': { url: 'systemPay/device/orderPay?id=9001', request: 'thirdOrder/pay/buy', price: 'thirdOrder/detail' },
  'a ticket': { url: route(tickets, 'pages/systemPay/movie/pay'), request: 'create/buyFilm', price: 'pay/previewOrder', fill: page => part(page, 'phone').locator('input').fill('13800138000'), button: '立即支付' },
  'a partner\'s meal': { url: route(tickets, 'pages/systemPay/brandAggregation/pay'), request: 'order/pay', price: 'order/info', button: '马上支付' },
}

/**
 * Pages differ in how they build the button, so either kind of element counts, provided it is
 * visible and contains the label.
 */
const payButton = (page: Page, { button = '去支付' }: PayPage) => page.locator('uni-button:visible, [data-test=pay]:visible', { hasText: button })

/** Chooses the balance on the page or in its sheet, up to the password. */
async function payFromBalance(page: Page, payPage: PayPage) {
  const { fill, button } = payPage
  const pay = payButton(page, payPage)
  await pay.waitFor()
  await fill?.(page)
  // Filling in may cause another pricing request; the page should be quiet before anything is
  // pressed.
  await page.waitForLoadState('networkidle')
  const mode = page.locator('[data-test=pay-SYS]:visible').first()
  // Two layouts meet here. If the modes are not on the page, the first press of the button opens a
  // sheet that has them.
  if (!await mode.isVisible())
    await pay.click()
  // A mode that is marked already is left alone. One without the attribute gives null, which also
  // leads to the click.
  if (await mode.getAttribute('aria-checked') !== 'true')
    await mode.click()
  // Decides after the click whether another press is needed: a marked mode has merely been chosen,
  // whereas no mark means that the sheet has gone on to the password by itself.
  if (await page.locator('[data-test=pay-SYS][aria-checked=true]:visible').count()) // a sheet without marks pays at once
    await pay.click()
  if (button === '立即支付')
    await confirmDialog(page) // tickets are not taken back
  await part(page, 'password').waitFor()
}

/** Opens the page once more and pays, if it lets its user, who heeds whatever it warns of. */
async function payAgain(page: Page, payPage: PayPage, url: string) {
  // The app's addresses differ behind the hash, which loads nothing anew. Going through another
  // document first forces a real start.
  await page.goto('/demo/shop/exchange.html')
  await page.goto(url)
  await page.locator('uni-page-body').waitFor()
  await page.waitForLoadState('networkidle')
  // No button means no way to pay again, and the caller checks the books in either case.
  if (!await payButton(page, payPage).isVisible())
    return // it knows that it has been paid
  await payFromBalance(page, payPage)
  await typePassword(page)
  await page.waitForLoadState('networkidle')
}

/**
 * Finds the money fields in a response as text, whether the number is quoted or not. With 20
 * added, "payMoney":"36.50" becomes "payMoney":56.5.
 */
const amounts = /"(payMoney|orderMoneyPay|deputyMoneyPay|orderTotalMoney|originalPrice)":"?([\d.]+)"?/g

/** What goes wrong while the password is typed, what the user is told, and how often money is taken. */
const faults: Record<string, { meet: (page: Page, payPage: PayPage) => Promise<unknown>, told: string, paid: number }> = {
  'a response that is lost': {
    // The request does reach the server through fetch, and the page loses the answer alone, so
    // money is taken once. The end of the pattern keeps repertory/buy from also catching
    // repertory/buy/pre.
    meet: (page, { request }) => page.route(new RegExp(`${request}(?:\\?|$)`), route => route.fetch().then(() => route.abort())),
    told: '本次操作可能已经成功',
    paid: 1,
  },
  'a refusal of what was carried out': {
    // Again the server carries the payment out, but the page reads an error. The smaller balance
    // is what gives the truth away.
    meet: (page, { request }) => page.route(new RegExp(`${request}(?:\\?|$)`), route => route.fetch().then(() => route.fulfill({ json: { code: 500, msg: '系统繁忙' } }))),
    told: '您的账户余额已减少',
    paid: 1,
  },
  'the same, while the list of accounts is null': {
    async meet(page, { request }) {
      await page.route(new RegExp(`${request}(?:\\?|$)`), route => route.fetch().then(() => route.fulfill({ json: { code: 500, msg: '系统繁忙' } })))
      // Without a list of accounts the balance cannot be compared, so the message has to admit
      // that the outcome is unknown.
      await page.route(/customer\/api\/account(?:\?|$)/, route => route.fulfill({ json: { code: 200, msg: '', data: null } }))
    },
    told: '暂时无法核对您的账户余额',
    paid: 1,
  },
  'a price that has risen': {
    // Takes effect for prices fetched from now on, while the page still shows the former one. The
    // payment must stop at the difference, so nothing is taken.
    meet: async (page, { price }) => price && page.route(new RegExp(`${price}(?:\\?|$)`), async (route) => {
      const response = await route.fetch()
      await route.fulfill({ response, body: (await response.text()).replaceAll(amounts, (_, name, amount) => `"${name}":${Number(amount) + 20}`) })
    }),
    told: '应付金额有变化',
    paid: 0,
  },
}

for (const [name, payPage] of Object.entries(pages)) {
  // Pages are tested side by side, but the faults of one page run in turn, as they share its
  // browser page and its data.
  test.concurrent(`${name}: nothing is paid twice, nor at an amount that nobody saw`, async ({ page }) => {
    for (const [fault, { meet, told, paid }] of Object.entries(faults)) {
      if (fault === 'a price that has risen' && !payPage.price)
        continue
      // Fresh data for each fault, so that the number of payments counted below belongs to this
      // round alone.
      await startAnew(page)
      // The id is looked up after the reset. Addresses without the placeholder pass through the
      // replacement unchanged.
      const unpaid = (await readBooks(page)).orders.find(({ status }) => Number(status) === 0)!
      const url = `/#/pages/${payPage.url.replace('UNPAID', String(unpaid.id))}`
      await page.goto(url)
      await payFromBalance(page, payPage)
      // Must stand between choosing the mode and typing the password, or the fault would already
      // disturb the loading of the page.
      await meet(page, payPage)
      await typePassword(page)
      await text(page, told).waitFor()
      // The name of the fault is compared along with the count, so a failure tells which round it
      // belongs to.
      expect([fault, (await readBooks(page)).paid.length]).toEqual([fault, paid])
      // Lifted before the dialog is answered, so that what follows meets the real responses.
      // Handlers still at work may fail without failing the test.
      await page.unrouteAll({ behavior: 'ignoreErrors' })
      await confirmDialog(page)
      // Where opening the page again starts another purchase, a second payment would be legitimate
      // and prove nothing.
      if (paid && !payPage.sellsAnew) {
        await payAgain(page, payPage, url)
        expect([`${fault}, and again`, (await readBooks(page)).paid.length]).toEqual([`${fault}, and again`, paid])
      }
    }
  }, 150_000)
}

test('an order whose first payment is on its way is not paid again unknowingly, whatever else was tried', async ({ page }) => {
  const openOrder = async () => page.goto(`/#/pages/systemPay/order/details/index?id=${(await readBooks(page)).orders[0].id}`)
  async function pay(mode: string) {
    await text(page, '立即付款').click()
    await untilStill(page)
    await part(page, `pay-${mode}`).click()
  }
  const decline = () => page.locator('.uni-modal__btn_default').click()

  await startAnew(page)
  // Has no limit, so the result of the first payment stays undecided throughout the test.
  await arm(page, [{ path: 'order/api/pay/result', answer: { code: 302 } }])
  await page.goto(`/#/pages/${pages.goods.url}`)
  await part(page, 'pay-WX').click()
  await part(page, 'submit').click()
  await page.frameLocator('iframe').getByText('确认付款').waitFor()
  await page.goto('/?closed') // phones close an app while its user pays in another
  // Holds back the question about the first payment that the order's page is going to cause, so
  // that the second attempt can begin before the answer arrives.
  const answer = await hold(page, /order\/api\/pay\/result/)
  await openOrder()
  await pay('ZFB')
  // Released once the other mode has been tapped. Two dialogs now compete, one asking whether to
  // pay anyway and one reporting the open payment.
  await answer()
  await text(page, '仍要支付吗').waitFor()
  await text(page, '您有一笔付款还没有确认结果').waitFor() // takes the question's place, which counts as a no
  await decline()

  await pay('ZFB')
  await text(page, '仍要支付吗').waitFor()
  await confirmDialog(page)
  // The warning was overruled, so the cashier opens. Giving up there settles this second attempt
  // but not the first.
  await page.frameLocator('iframe').getByText('放弃付款').click()
  await text(page, '您已取消付款').waitFor()

  await openOrder()
  await pay('SYS')
  await typePassword(page)
  // The question must come back, though the attempt in between was cancelled: the first payment is
  // still on its way. With the balance it appears after the password.
  await text(page, '仍要支付吗').waitFor()
  await decline()
  expect((await readBooks(page)).paid).toEqual([])
}, 100_000)
