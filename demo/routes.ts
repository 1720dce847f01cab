import type { IncomingHttpHeaders } from 'node:http'
import type { World } from './world'

export interface DemoRequest {
  /** Query and body fields together; a JSON body keeps its types, a form body holds texts. */
  data: Record<string, any>
  /** The named pieces of the path, decoded: `customer/api/orders/:id`. */
  params: Record<string, string>
  headers: IncomingHttpHeaders
  /** Everything this visitor has and has done. */
  world: World
  /** Files of a multipart upload, by field name. */
  files: Record<string, UploadedPart>
  /** Sends a cookie with the response. */
  setCookie?: (name: string, value: string) => void
}

export interface UploadedPart { name: string, type: string, content: Buffer }

/** What a handler gives back is sent beside `code: 200, msg: ''` and may replace either. */
export type Handler = (request: DemoRequest) => object | Promise<object>

/** `'GET customer/api/cart/:id'` → what the server does then. */
export type Routes = Record<string, Handler>

const guests = new WeakSet<Handler>()

/** Marks an operation that needs no login. Any other responds with 401 to a guest. */
export function guest(handler: Handler): Handler {
  guests.add(handler)
  return handler
}

export const needsLogin = (handler: Handler) => !guests.has(handler)

/** A refusal in the server's own words: thrown anywhere below a handler. */
export class Refusal extends Error {
  constructor(message: string, readonly code = 500) {
    super(message)
  }
}

/** One page of a list, as every paged response carries it. */
export function paged<T>(all: T[], { pageNum = 1, pageSize = 20 }: { pageNum?: number | string, pageSize?: number | string }) {
  const start = (Number(pageNum) - 1) * Number(pageSize)
  return { rows: all.slice(start, start + Number(pageSize)), total: all.length }
}

/** Whether a logged-in shopper asks; operations that guests may use show them more. */
export const isShopper = ({ world, headers }: DemoRequest) => world.tokens.has(headers.authorization ?? '')
