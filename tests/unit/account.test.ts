import { expect, it } from 'vitest'
import { registerWays } from '@/common/account/register-ways'
import { loginPasswordRule, payPasswordRule } from '@/components/account/use-new-password'
import { neededUpdate } from '@/components/upgrade/needed-update'
import { useRegistration } from '@/pages/public/account/use-registration'
import { answer, phone } from './uni'

it.each([
  ['demo123', true],
  ['1A3456', true],
  ['abcdefghijk1', true],
  ['123456', false],
  ['abcdef', false],
  ['abc12', false],
  ['abcdefghijkl12', false],
  ['demo 123', false],
  ['demo_123', false],
  ['demo１23', false],
])('login password %s: %s', (password, isGood) => expect(loginPasswordRule.test(password)).toBe(isGood))

it.each([['123456', true], ['012345', true], ['12345', false], ['1234567', false], ['12345a', false]])(
  'pay password %s: %s',
  (password, isGood) => expect(payPasswordRule.test(password)).toBe(isGood),
)

it.each([
  ['phone,email', ['phone', 'email']],
  ['email,phone', ['phone', 'email']],
  ['phone', ['phone']],
  ['email', ['email']],
  ['', ['email']],
])('a shop that registers by "%s"', (setting, ways) => expect(registerWays(setting.split(','))).toEqual(ways))

it.each([
  ['1.0.3', '1.0.3', 'none'],
  ['1.0.3', '1.0.4', 'package'],
  ['1.0.9', '1.0.10', 'package'],
  ['1.0.3', '1.1.0', 'app'],
  ['1.5.0', '2.0.0', 'app'],
  ['1.0.5', '1.0.4', 'none'],
  ['2.0.0', '1.9.9', 'none'],
  ['', '1.0.0', 'app'],
])('from version "%s" to %s: %s', (installed, published, update) => expect(neededUpdate(installed, published)).toBe(update))

it.each([
  ['waits for the country', [{ id: 5 }, { id: 6 }], '&countryId=5'],
  ['goes without one where the shop lists none', [], ''],
])('a code that is asked for before the countries are there %s', async (_, countries, sent) => {
  answer('basics/phonePrefix', { code: 200, data: countries })
  answer('code/bind', { code: 200 })
  const { login, sendCode } = useRegistration()
  login.value = '13711112222'
  await sendCode()
  expect(phone.requests.find(({ url }) => url.includes('code/bind'))!.data).toBe(`account=13711112222${sent}`)
})
