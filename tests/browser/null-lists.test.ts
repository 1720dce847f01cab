import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { withoutLists } from '../../demo/faults'
import { readBooks } from '../money-faults'
import { arm, logIn, openApp, test } from './app'

/** Errors of rendering, which Vue catches and only logs. */
function watchErrors(page: Page) {
  const errors: string[] = []
  page.on('console', message => /TypeError/.test(message.text()) && errors.push(message.text().slice(0, 300)))
  return errors
}

async function visit(page: Page, path: string) {
  await page.goto('/static/images/logo.png') // leaves the app, so that it starts anew
  await openApp(page, path)
  await page.waitForLoadState('networkidle')
}

const blockContent = /^(?!.*(?:page\/detail|config\/init)).*(?:api|customer)\//

const pages: [name: string, requests: RegExp, path: string, depths: number][] = [
  ['order details', /order\/api\/main/, '/pages/systemPay/order/details/index?id=ORDER', 1],
  ['the cart', /basket\/list/, '/pages/tabbar/shoppingCart', 2],
  ['the goods page', /product\/|activity\/|form\/get/, '/pages/classify/goods/info/index?id=1001', 2],
  ['the checkout', /query\/activity/, '/pages/systemPay/goods/previewOrder?type=1&skuId=100102&qty=3&receivingType=2', 3],
  ['the group checkout', /group\/create/, '/pages/systemPay/goods/previewGroupOrder?skuId=100301&qty=1&receivingType=2', 2],
  ['home', /config\/init/, '/pages/tabbar/index', 4],
  ['the user centre', /config\/init/, '/pages/tabbar/user', 3],
  ['a described page', /page\/detail/, '/pages/preview/index?id=11', 3],
  ['the content of blocks', blockContent, '/pages/preview/index?id=11', 2],
  ['the content of goods blocks', blockContent, '/pages/preview/index?id=5', 2],
  ['the content of home', blockContent, '/pages/tabbar/index', 2],
]

for (const [name, requests, path, depths] of pages) {
  test(`${name} takes null for an empty list`, async ({ page }) => {
    const errors = watchErrors(page)
    await logIn(page)
    const { orders } = await readBooks(page)
    let depth = 0
    let answered = 0
    await page.route(url => !url.pathname.includes('.') && requests.test(url.pathname), async (route) => {
      const answer = await (await route.fetch()).json()
      answered += Number(answer.code === 200)
      await route.fulfill({ json: withoutLists(answer, depth) })
    })
    for (; depth < depths; depth++)
      await visit(page, path.replace('ORDER', orders[0].id))
    expect(answered).toBeGreaterThanOrEqual(depths)
    expect(errors).toEqual([])
  })
}

test('the login, the reviews and the rights do without the data of their settings, statistics and price', async ({ page }) => {
  const errors = watchErrors(page)
  await arm(page, ['basics/customer', 'statictics', 'rights/price'].map(path => ({ path, answer: { code: 200, data: null } })))
  await visit(page, '/pages/public/account/register')
  await page.getByText('注册并登录').waitFor()
  await visit(page, '/pages/classify/goods/evaluation?id=1001')
  await page.getByText('有图 (0)').waitFor()
  await logIn(page)
  await visit(page, '/pages/charts/rights')
  await page.getByText('约0消费券').waitFor()
  expect(errors).toEqual([])
})
