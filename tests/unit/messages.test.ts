import { expect, it } from 'vitest'
import { $t, getLocale, pageTitle, setLocale } from '@/common/messages'
import enUS from '@/common/messages/en_US'
import zhCN from '@/common/messages/zh_CN'
import zhHK from '@/common/messages/zh_HK'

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
