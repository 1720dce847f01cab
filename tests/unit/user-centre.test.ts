/*
 * Checks what the user centre shows: which wallet accounts on which page, how a balance is
 * written, and which web address is opened under which title. All of these are plain functions of
 * their arguments, so the cases are tables of input and result. The addresses include ones that a
 * browser reads differently from how they look.
 */
import type { WalletAccount } from '@/common/api/user'
import { expect, it } from 'vitest'
import { siteTitle, urlToShow } from '@/common/utils/web-url'
import { balanceOf } from '@/components/list/account/balance'
import { accountPages } from '@/components/list/user-info/account-pages'

const account = (strategy: string, moneyAll = 1): WalletAccount => ({ id: strategy, strategy, name: strategy, money: moneyAll, frozenMoney: 0, moneyAll, isDefault: 'N' })
const held = ['a', 'b', 'c', 'd', 'e'].map(strategy => account(strategy))
const chosen = (...strategies: string[]) => strategies.map(strategy => ({ strategy }))

it.each([
  ['all accounts, four to a page', held, { showAccount: 2 }, ['abcd', 'e']],
  ['chosen ones in the chosen order', held, { showAccount: 1, accountList: chosen('d', 'b') }, ['db']],
  ['more than a page of chosen ones, one of them not held', held, { showAccount: 1, accountList: chosen('e', 'd', 'c', 'b', 'a', 'x') }, ['edcb', 'a']],
  ['one empty page when none of the chosen is held', held, { showAccount: 1, accountList: chosen('x', 'y') }, ['']],
  ['none', held, { showAccount: 0 }, []],
  ['empty ones hidden on request', [account('a', 0), account('b', 0)], { showAccount: 2, filterZeroAccounts: ['a'] }, ['b']],
])('shows %s', (_, accounts, option, pages) => {
  // Each page is written as one word of its strategies, so "abcd" is a page of four in that order.
  expect(accountPages(accounts, option).map(page => page.map(({ strategy }) => strategy).join(''))).toEqual(pages)
})

it('shows money with its cents, and points as they are', () => {
  expect(balanceOf({ ...account('yue', 1280.5), isDefault: 'Y' })).toBe('1280.50')
  expect(balanceOf(account('jifen', 3620))).toBe('3620')
})

// In the first three rows the other URL is taken only if it is the same address with a query
// added, and the opened one has no query of its own.
it.each([
  [{ url: 'https://a.example/x', otherUrl: 'https://a.example/x?b=1&c=2' }, 'https://a.example/x?b=1&c=2'],
  [{ url: 'https://a.example/x?b=2', otherUrl: 'https://a.example/x?b=1' }, 'https://a.example/x?b=2'],
  [{ url: 'https://b.example/y', otherUrl: 'https://a.example/x?b=1' }, 'https://b.example/y'],
  [{ url: 'https://points.example/in', partnerHost: 'points.example', partnerLink: 'https://points.example/in?key=1' }, 'https://points.example/in?key=1'],
  [{ url: 'https://evil.example/?points.example', partnerHost: 'points.example', partnerLink: 'https://points.example/in?key=1' }, 'https://evil.example/?points.example'],
  [{ url: 'https://a.example', partnerHost: '', partnerLink: 'https://points.example' }, 'https://a.example'],

  [{ url: 'javascript:alert(1)//http://x' }, ''],
  [{ url: 'data:text/html,<script>' }, ''],
  [{ url: ' //a.example' }, ''],
  // A browser reads evil.example, and the title would say nothing or another host
  [{ url: 'https:///evil.example/' }, ''],
  [{ url: 'https://evil.example\u00AD\u00AD/' }, ''],
  [{ url: 'https://sh\u043Ep.example/' }, ''],
  [{ url: '' }, ''],
])('shows of %j only a web URL', (opening, url) => {
  expect(urlToShow(opening)).toBe(url)
})

it.each([
  ['https://News.example:8080/a?b', 'news.example:8080'],
  ['https://shop.example@evil.example/', 'evil.example'],
  ['https://evil.example\\@shop.example/', 'evil.example'],
  ['https://www.shop.example.login.account.evil.example/', '….login.account.evil.example'],
])('names the host of %s', (url, title) => expect(siteTitle(url)).toBe(title))
