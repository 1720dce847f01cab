import { defineState } from './world'

/**
 * Something that goes wrong on purpose. `POST /demo/faults` arms a list of them in the visitor's own world:
 * `[{ "path": "order/api/create", "drop": true, "times": 1 }]`
 */
export interface Fault {
  /** Part of the path of the requests that it applies to; with a "$", its end. */
  path: string
  /** How often; until it is disarmed when absent. */
  times?: number
  /** Milliseconds before the response. */
  delay?: number
  /** The response in place of the real one: an envelope, or any text. */
  answer?: object | string
  status?: number
  /** A cookie that comes with the response, as `name=value`. */
  setCookie?: string
  /** The real response, with null in place of the lists that lie inside this many others. */
  nullLists?: number
  /** The connection ends without a response … */
  drop?: boolean
  /** … though the server did what it was asked to. */
  after?: boolean
}

export const faultsOf = defineState(() => ({ armed: [] as Fault[] }))

/** The fault that applies to this request; its `times` is counted down. */
export function strike(armed: Fault[], path: string) {
  const fault = armed.find(fault => `${path}$`.includes(fault.path) && fault.times !== 0)
  if (fault?.times)
    fault.times--
  return fault
}

/** Puts null in place of the lists that lie inside `depth` others, also within JSON texts. */
export function withoutLists(value: unknown, depth: number): unknown {
  if (typeof value === 'string' && /^(?:\[[[{"\]]|\{["}])/.test(value))
    return JSON.stringify(withoutLists(JSON.parse(value), depth))
  if (Array.isArray(value))
    return depth ? value.map(item => withoutLists(item, depth - 1)) : null
  return value && typeof value === 'object' ? Object.fromEntries(Object.entries(value).map(([key, item]) => [key, withoutLists(item, depth)])) : value
}
