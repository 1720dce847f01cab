import type { Amount } from '@/common/utils/money'
import { decimal, isAmount, missingAmount } from '@/common/utils/money'

/** A price as the server wrote it: neither rounded nor padded. */
export const asSent = (amount: Amount) => isAmount(amount) ? String(amount) : missingAmount

/** A total or a count, which is 0 until there is one. */
export const figure = (amount: Amount) => isAmount(amount) ? String(amount) : '0'

/** `figure` for a record that may still be on its way: until it is there, nobody knows whether it is 0. */
export const figureOf = <Row extends object>(record: Row | undefined, name: keyof Row) => record ? figure(record[name] as Amount) : missingAmount

/** Truncated, not rounded: an amount never grows by being typed. */
export const withDecimals = (typed: string, decimals = 2) => typed.replace(new RegExp(`^([^.]*\\.\\d{${decimals}})\\d+$`), '$1')

/** 0.285 → 29 */
export const percentOf = (progress: Amount) => decimal(progress).times(100).round().toNumber()
