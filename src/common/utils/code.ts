declare const asSent: unique symbol

/**
 * A number with a meaning: a state, a kind, a yes or no. Servers write 1 as readily as "1" or true, so no operator
 * compares it, which the compiler checks: `isCode(order.status, 1)`.
 */
export interface Code { readonly [asSent]: true }

type Written = number | string | boolean

/** The number that a code stands for, to look it up in a table; NaN when it is absent. */
export const codeOf = (code?: Code | Written | null) => (code ?? '') === '' ? Number.NaN : Number(code)

/** Whether a code is one of these. An absent one is none of them, not even 0. */
export const isCode = (code: Code | Written | null | undefined, ...values: number[]) => values.includes(codeOf(code))

/** Whether a code is there and not 0: a yes. */
export const isSet = (code?: Code | Written | null) => !!codeOf(code)

/** A record as servers write it: its codes are numbers or texts. */
export type Plain<Value>
  = Value extends Code ? Written
    : Value extends object ? { [Name in keyof Value]: Plain<Value[Name]> }
      : Value

/** A record of the app's own making, in the place of a server's: `withCodes<Order>({ status: 1 })`. */
export const withCodes = <Value>(record: NoInfer<Plain<Value>>) => record as Value
