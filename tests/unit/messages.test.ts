import type { PageContext } from '@uni-helper/vite-plugin-uni-pages'
import { expect, it } from 'vitest'
import { $t, getLocale, pageTitle, setLocale } from '@/common/messages'
import enUS from '@/common/messages/en_US'
import { textIn, titleIn } from '@/common/messages/table'
import { withMore } from '@/common/messages/with-more'
import zhCN from '@/common/messages/zh_CN'
import bigTable from '@/common/messages/zh_CN.json'
import zhHK from '@/common/messages/zh_HK'
import { takeTitleKeys } from '../../build/page-titles'
import { findInSources } from './sources'

type Table = Record<string, unknown>

function keys(table: Table, path = ''): string[] {
  return Object.entries(table).flatMap(([name, value]) =>
    typeof value === 'object' ? keys(value as Table, `${path}${name}.`) : `${path}${name}`)
}

it('has every text in every language', () => {
  const all = keys(zhCN).sort()
  expect(keys(zhHK).sort()).toEqual(all)
  expect(keys(enUS).sort()).toEqual(all)
})

it('adds a feature\'s texts to a module and its groups, and loses none', () => {
  expect(withMore({ gift: { a: 'A', group: { b: 'B' } } }, {
    './more/gift.zh_CN.json': { c: 'C', group: { d: 'D' } },
    './more/gift.cards.zh_CN.json': { e: 'E' },
    './more/own.zh_CN.json': { f: 'F' },
  })).toEqual({ gift: { a: 'A', c: 'C', e: 'E', group: { b: 'B', d: 'D' } }, own: { f: 'F' } })
})

it('has no text that another file replaces', () => {
  const files = import.meta.glob<Record<string, string>>('../../src/common/messages/more/*.zh_CN.json', { eager: true, import: 'default' })
  const known = new Set(keys(bigTable))
  const added = Object.entries(files).flatMap(([path, texts]) => keys(withMore({}, { [path]: texts })))
  expect(added.filter((key, index) => known.has(key) || added.indexOf(key) !== index)).toEqual([])
})

it('has a text for every page title', () => {
  const titles = findInSources(/navigationBarTitleText'?: '%(.+?)%'/g)
  expect(titles).toContain('search.title')
  expect(titles.filter(key => !titleIn(zhCN, key))).toEqual([])
})

it('has every text that the app names by its key', () => {
  const modules = Object.keys(zhCN).filter(name => typeof zhCN[name] === 'object').join('|')
  const named = findInSources(new RegExp(`'((?:${modules})\\.[^'\\s$]+)'`, 'g'))
  expect(named).toContain('common.取消')
  expect(named.filter(key => textIn(zhCN, key) === undefined)).toEqual([])
})

it('writes Chinese titles into the page table, also those that a feature adds', () => {
  const pageMetaData = ['offlinePay.title', 'common.取消', 'payment.later'].map(key => ({ path: key, style: { navigationBarTitleText: `%${key}%` } }))
  takeTitleKeys({ pageMetaData } as PageContext)
  expect(pageMetaData.map(({ style }) => style.navigationBarTitleText)).toEqual(['付款信息', '取消', '稍后'])
})

it('finds texts by their keys', async () => {
  await setLocale('en_US')
  expect([
    $t('offlinePay.title'), // a module's entry before a title of the same key
    pageTitle('offlinePay.title'),
    $t('msg.title'),
    $t('去支付'), // texts of the server pass through
    $t('constructor'),
    $t('user.使用账户抵扣服务手续费', { name: 'A' }),
  ]).toMatchInlineSnapshot(`
    [
      "Please transfer to account below:",
      "Payment information",
      "Message Center",
      "去支付",
      "constructor",
      "Use A account to deduct {money} service fee",
    ]
  `)
})

it('reads an unknown language in Chinese, and keeps what was chosen', async () => {
  await setLocale('fr_FR')
  expect([getLocale(), uni.getStorageSync('locale'), $t('common.取消')]).toEqual(['fr_FR', 'fr_FR', '取消'])
})
