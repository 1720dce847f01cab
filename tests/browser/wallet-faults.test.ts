import type { Page } from 'playwright-core'
import type { MoneyFault } from '../money-faults'
import { expect } from 'vitest'
import { faultOn, moneyFaults, readBooks } from '../money-faults'
import { arm, startAnew, test } from './app'
import { confirmDialog, part, text } from './steps'
import { fill, pickFirst, submitWithPassword, typeAmount } from './wallet-steps'

interface MoneyForm {
  route: string
  request: string
  /** Fills the form in and sends it. */
  send: (page: Page) => Promise<unknown>
  /** What the user reads after a success, and the page that tells what happened when nobody knows. */
  done: string
  list: string
  /** What one success books. */
  books: string[]
}

const forms: Record<string, MoneyForm> = {
  'a transfer': {
    route: 'user/wallet/transfer?id=yue',
    request: 'api/account/transfer',
    send: page => fill(page, 'recipient', '13900139000').then(() => typeAmount(page, '100', '99.50')).then(() => submitWithPassword(page)),
    done: '转账成功',
    list: 'user/wallet/details',
    books: ['yue -100'],
  },
  'a conversion': {
    route: 'user/wallet/transform?id=yue',
    request: 'account/do/convert',
    send: page => part(page, 'deduct').click().then(() => typeAmount(page, '100', '97.50')).then(() => submitWithPassword(page)),
    done: '返回账户查看转换明细',
    list: 'user/wallet/details',
    books: ['yue -100', 'xiaofeiquan 97.5', 'diyongquan -2.5'],
  },
  'a withdrawal': {
    route: 'user/wallet/extract/index',
    request: 'customer/api/cash',
    async send(page) {
      await typeAmount(page, '50')
      await part(page, 'card').click()
      await part(page, 'bank-card').click()
      await text(page, '青禾银行(1234)').waitFor()
      await submitWithPassword(page)
    },
    done: '提现申请正在处理中',
    list: 'user/wallet/history',
    books: ['yue -50'],
  },
  'an exchange of rights': {
    route: 'user/rights/change',
    request: 'api/token/convert',
    send: page => part(page, 'all').click().then(() => submitWithPassword(page)),
    done: '兑换已提交',
    list: 'user/rights/log',
    books: ['quanyizhi -860', 'xiaofeiquan 1032'],
  },
  'an exchange of points': {
    route: 'fire/exchange',
    request: 'convert/do/convert',
    send: page => text(page, '53.1250').waitFor().then(() => typeAmount(page, '10', '12.50')).then(() => submitWithPassword(page)),
    done: '操作成功',
    list: 'user/wallet/details',
    books: ['tiquzhanghu -10', 'xiaofeiquan 12.5'],
  },
  'an extraction': {
    route: 'fire/zeb?strategy=zeb&extract=tiquzhanghu&fireStrategy=huomiao',
    request: 'flame/extract',
    async send(page) {
      await part(page, 'figure').filter({ hasText: '320' }).waitFor()
      await part(page, 'action').first().click()
      await part(page, 'submit').click()
      await text(page, '64.00，余额充足').waitFor()
      await confirmDialog(page)
    },
    done: '操作成功',
    list: 'user/wallet/details',
    books: ['zeb -320', 'huomiao -64', 'tiquzhanghu 240'],
  },
  'a conversion of points': {
    route: 'myGive/transform?type=1',
    request: 'profit/do/convert',
    async send(page) {
      await part(page, 'understood').click()
      await typeAmount(page, '100', '95.00')
      await pickFirst(page, '请选择转换账户')
      await submitWithPassword(page)
    },
    done: '返回账户查看转换明细',
    list: 'myGive/toLog',
    books: ['diyongquan2 95', 'points -100'],
  },
  'a gift of points': {
    route: 'myGive/transfer?type=1',
    request: 'profit/turn',
    async send(page) {
      await part(page, 'understood').click()
      await fill(page, 'recipient', '13900139000')
      await fill(page, 'code', '123456')
      await typeAmount(page, '100', '98.00')
      await submitWithPassword(page)
    },
    done: '转赠已成功',
    list: 'myGive/toLog',
    books: ['points -100'],
  },
}

/** Opens a page for a shopper with a fresh world. Gives what has been booked in it since. */
async function openAnew(page: Page, route: string) {
  const token = await startAnew(page)
  await page.goto(`/#/pages/${route}`)
  const points = async () => (await (await page.request.get('/customer/profit/config', { headers: { authorization: token } })).json()).data.canUse
  const before = await points()
  return async () => {
    const moved = await points() - before
    return [...(await readBooks(page)).movements.map(({ strategy, amount }) => `${strategy} ${amount}`), ...moved ? [`points ${moved}`] : []]
  }
}

for (const [name, { route, request, send, done, list, books }] of Object.entries(forms)) {
  test.concurrent(`${name} is sent once whatever goes wrong, and never called failed on a guess`, async ({ page }) => {
    const logged: string[] = []
    page.on('console', message => logged.push(message.text()))

    for (const trouble of Object.keys(moneyFaults) as MoneyFault[]) {
      const booked = await openAnew(page, route)
      const { drop, after, delay, ...fault } = faultOn(request, trouble)
      let sent = 0
      // The connection is cut here: a browser repeats by itself what a server drops on a connection that was in use before
      await page.route(new RegExp(`${request}(?:\\?|$)`), async (asked) => {
        sent++
        if (delay)
          await part(page, 'submit').dispatchEvent('click') // an impatient tap while the response is on its way
        if (!drop)
          return arm(page, [{ ...fault, after }]).then(() => asked.continue())
        if (after)
          await asked.fetch()
        await asked.abort()
      })

      await send(page)
      if (trouble === 'a late answer') {
        await text(page, done).waitFor()
      }
      else if (trouble === 'an expired login') {
        await page.waitForURL(/appLogin/)
      }
      else {
        await text(page, '本次操作可能已经成功').waitFor()
        await confirmDialog(page)
        await page.waitForURL(new RegExp(list))
        await part(page, 'record').first().waitFor()
      }
      expect({ trouble, sent, booked: await booked() }).toEqual({ trouble, sent: 1, booked: after || delay ? books : [] })
      expect(await page.evaluate(() => location.href + JSON.stringify({ ...localStorage }))).not.toMatch(/\b123456\b/)
      await page.unrouteAll()
    }
    expect(logged.join()).not.toMatch(/\b123456\b/)
  }, 120_000)
}
