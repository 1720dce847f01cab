import type { Page } from 'playwright-core'
import type { Books } from '../demo/areas/books'
import type { Fault } from '../demo/faults'

type Trouble = Omit<Fault, 'path'>

/** What can go wrong with a request on which money moves. `after`: the server has done what it was asked to. */
export const moneyFaults = {
  'no answer': { drop: true, times: 1 },
  'a lost answer': { drop: true, after: true, times: 1 },
  'a late answer': { delay: 2500, times: 1 },
  'an expired login': { answer: { code: 401, msg: '登录已过期，请重新登录' }, times: 1 },
  'a broken server': { answer: { code: 500, msg: '服务器开小差了，请稍后再试' }, status: 500, after: true, times: 1 },
  'a refusal of what was carried out': { answer: { code: 500, msg: '系统繁忙' }, after: true, times: 1 },
  'broken JSON': { answer: '<html>502 Bad Gateway', status: 502, after: true, times: 1 },
} satisfies Record<string, Trouble>

export type MoneyFault = keyof typeof moneyFaults

export const faultOn = (path: string, name: MoneyFault): Fault => ({ path, ...moneyFaults[name] })

/** The demo shop's books: the shopper's accounts, what has moved on them, the orders and the payments. */
export async function readBooks(page: Page): Promise<Books> {
  return (await page.request.get('/order/api/demo/books')).json()
}
