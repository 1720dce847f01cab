import type { Page } from 'playwright-core'
import type { MoneyFault } from '../money-faults'
import { expect, it } from 'vitest'
import { faultOn, moneyFaults, readBooks } from '../money-faults'
import { newScreen } from '../screen'
import { arm, logIn, openApp } from './app'
import { persevere } from './click-through-payment'

/** What is asked between a goods and its paid order. How its payment ends is for the tests of payments. */
const requests = ['customer/api/addr', 'create/one/pre', 'order/query/activity', 'pay/modes', 'create/one']
const troubles = [...Object.keys(moneyFaults) as MoneyFault[], 'closed and opened again'] as const
type Trouble = typeof troubles[number]

const price = 56.82

/** The order is paid, or the list of orders is there to look it up. */
const ends = /pages\/order\/(?:success|index)/

/** Closes the app when the server has done what one request asked for, before the response is there, and opens it again. */
function closeOn(page: Page, request: string) {
  return page.route(new RegExp(`${request}(?:\\?|$)`), async (route) => {
    await route.fetch()
    await page.reload()
  }, { times: 1 })
}

/** Buys something while one request meets trouble. Gives back where that ended, and what the books say. */
async function buyDespite(page: Page, request: string, trouble: Trouble) {
  const before = await readBooks(page)
  if (trouble === 'closed and opened again') {
    await closeOn(page, request)
  }
  else {
    const isCreate = request === 'create/one'
    const namesake = { path: 'create/one/pre', times: isCreate ? 1 : 0 }
    const fault = faultOn(request, trouble)
    // Browsers repeat a request that was dropped: only when that is dropped, too, does the shopper notice
    await arm(page, [namesake, isCreate && fault.drop ? { ...fault, times: undefined } : fault])
  }
  await openApp(page, '/pages/systemPay/goods/previewOrder?type=1&skuId=100101&qty=2&receivingType=2')
  const end = await persevere(page, ends)
  const { orders, paid, balance } = await readBooks(page)
  if (end === 'pages/order/index' && orders.length > before.orders.length)
    await page.locator('[data-test="order"]').first().getByText(String(price)).first().waitFor()
  return {
    end,
    ordered: orders.slice(0, orders.length - before.orders.length).map(({ money }) => money),
    paid: paid.slice(before.paid.length),
    spent: Number((before.balance - balance).toFixed(2)),
  }
}

const bought = { end: 'pages/order/success', ordered: [price], paid: [price], spent: price }
/** The list of orders tells what nobody else could: the order is there, and paid … */
const found = { ...bought, end: 'pages/order/index' }
/** … or there is none. */
const notFound = { end: 'pages/order/index', ordered: [], paid: [], spent: 0 }

/** Only a create whose response is missing leaves the shopper in doubt. */
const outcomes: Record<string, { [Name in Trouble]?: object }> = {
  'create/one': { 'no answer': notFound, 'a lost answer': found, 'a broken server': found, 'broken JSON': found, 'closed and opened again': found },
}

it('whatever goes wrong on the way, nobody orders or pays twice, or another amount, or gets stuck', async () => {
  const ends: Record<string, unknown> = {}
  const expected: Record<string, unknown> = {}
  await Promise.all(requests.map(async (request) => {
    const screen = await newScreen()
    const page = await screen.newPage()
    await logIn(page)
    for (const trouble of troubles) {
      const name = `${request}: ${trouble}`
      ends[name] = await buyDespite(page, request, trouble)
      expected[name] = outcomes[request]?.[trouble] ?? bought
    }
    await screen.close()
  }))
  expect(ends).toEqual(expected)
}, 180_000)
