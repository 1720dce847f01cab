/*
 * Guards the message tables and the lookups on them. The first tests compare the three language
 * files with each other and search the sources for keys that have no text; the later ones switch
 * the language and read texts through $t, pageTitle and discountFigure. The language is shared
 * state, so tests that read texts set it first.
 */
import type { PageContext } from '@uni-helper/vite-plugin-uni-pages'
import type { MessageTable } from '@/common/messages/table'
import { expect, it } from 'vitest'
import { $t, discountFigure, getLocale, pageTitle, setLocale } from '@/common/messages'
import enUS from '@/common/messages/en_US.json'
import { textIn, titleIn } from '@/common/messages/table'
import zhCN from '@/common/messages/zh_CN.json'
import zhHK from '@/common/messages/zh_HK.json'
import { takeTitleKeys } from '../../build/page-titles'
import { findInSources } from './sources'

const chinese: MessageTable = zhCN

/**
 * Flattens a nested table into dotted paths: the entry 取消 in the module common becomes common.取消.
 */
function keys(table: MessageTable, path = ''): string[] {
  return Object.entries(table).flatMap(([name, value]) =>
    typeof value === 'object' ? keys(value, `${path}${name}.`) : `${path}${name}`)
}

it('has every text in every language', () => {
  const all = keys(chinese).sort()
  expect(keys(zhHK).sort()).toEqual(all)
  expect(keys(enUS).sort()).toEqual(all)
})

it('names each text once', () => { // of two with one name, the second would replace the first without a word
  const files = import.meta.glob<string>('../../src/common/messages/*.json', { query: '?raw', import: 'default', eager: true })
  // A glob that matches nothing would let the loop below pass without checking a file.
  expect(Object.keys(files)).toHaveLength(3)
  // Parsing keeps the last of two equal names, so a doubled one is missing when the text is
  // written out again and the comparison fails. This also ties the files to an indent of two
  // spaces and one newline at the end.
  for (const text of Object.values(files))
    expect(text).toBe(`${JSON.stringify(JSON.parse(text), null, 2)}\n`)
})

it('has a text for every page title', () => {
  const titles = findInSources(/navigationBarTitleText'?: '%(.+?)%'/g)
  // A known key proves that the search still finds something; with an empty list the next check
  // would pass for nothing.
  expect(titles).toContain('search.title')
  expect(titles.filter(key => !titleIn(chinese, key))).toEqual([])
})

it('has every text that the app names by its key', () => {
  const modules = Object.keys(chinese).filter(name => typeof chinese[name] === 'object').join('|')
  // Finds just keys in single quotes that begin with a module's name. Those with a space or a $
  // are passed over, so they are not checked here.
  const named = findInSources(new RegExp(`'((?:${modules})\\.[^'\\s$]+)'`, 'g'))
  expect(named).toContain('common.取消')
  expect(named.filter(key => textIn(chinese, key) === undefined)).toEqual([])
})

it('writes Chinese titles into the page table', () => {
  // takeTitleKeys changes these entries in place, which is why the same array is read afterwards.
  const pageMetaData = ['offlinePay.title', 'common.取消', 'payment.later'].map(key => ({ path: key, style: { navigationBarTitleText: `%${key}%` } }))
  takeTitleKeys({ pageMetaData } as PageContext)
  expect(pageMetaData.map(({ style }) => style.navigationBarTitleText)).toEqual(['付款信息', '取消', '稍后'])
})

it('finds texts by their keys', async () => {
  await setLocale('en_US')
  // Every object inherits something called constructor, so a lookup that did not ask for own
  // entries would return a function there. A placeholder without a value stays as it is, like
  // {money} in the last text.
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

it('says what a discount leaves in Chinese, and what it takes in English', async () => {
  const say = (tenths?: number) => discountFigure(tenths) + $t('public.折')
  await setLocale('en_US')
  // The figure is the price left in tenths: 8.5 leaves 85%, so 15% is taken off, and 7 gives 30%.
  expect([8.5, 7].map(say)).toEqual(['15% off', '30% off'])
  await setLocale('zh_CN')
  expect([8.5, 7].map(say)).toEqual(['8.5折', '7折'])
})

it('reads an unknown language in Chinese, and keeps what was chosen', async () => {
  await setLocale('fr_FR')
  // The unknown code itself is kept and stored; just the texts fall back to Chinese.
  expect([getLocale(), uni.getStorageSync('locale'), $t('common.取消')]).toEqual(['fr_FR', 'fr_FR', '取消'])
})
