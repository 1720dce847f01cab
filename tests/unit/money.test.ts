import { expect, it } from 'vitest'
import { $accAdd, $accDiv, $accMul, formatMoney, isAmount, isSome } from '@/common/utils/money'

it.each([undefined, null, '', ' ', 'abc', Number.NaN, Infinity])('%o is no amount, and neither is what is calculated from it', (missing) => {
  expect(isAmount(missing)).toBe(false)
  expect(formatMoney(missing)).toBe('--')
  expect([$accAdd(missing, 1), $accMul(2, missing), $accDiv(missing, 2)]).toEqual([undefined, undefined, undefined])
})

it('0 is an amount, and decimals are exact', () => {
  expect([0, '0', '0.00'].map(isAmount)).toEqual([true, true, true])
  expect([0, '0', '0.00', '', undefined, '0.01', -1].map(isSome)).toEqual([false, false, false, false, false, true, true])
  expect([0, '12.5', 1.005].map(formatMoney)).toEqual(['0.00', '12.50', '1.01'])
  expect([$accAdd(0.1, '0.2'), $accMul(0, 3), $accDiv(0.3, 3), $accDiv(1, 0)]).toEqual([0.3, 0, 0.1, undefined])
})
