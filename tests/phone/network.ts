import type { Books } from '../../demo/areas/books'
import type { Fault } from '../../demo/faults'
import { randomUUID } from 'node:crypto'
import { inject } from 'vitest'

/** The phone's network connection to the demo tenant. It keeps the visitor's world, whatever the app does with its cookies. */
export function network() {
  const origin = inject('origin')
  const world = `demo-world=${randomUUID()}`
  const post = (path: string, body?: unknown) => fetch(`${origin}/${path}`, { method: 'POST', headers: { cookie: world }, body: JSON.stringify(body) })
  const openRequests = new Set<object>()
  const strayRequests: string[] = []

  return {
    openRequests,
    /** Requests to another host, or for an operation that the demo tenant lacks. */
    strayRequests,
    readBooks: async (): Promise<Books> => (await fetch(`${origin}/order/api/demo/books`, { headers: { cookie: world } })).json(),
    /** Lets things go wrong on the server, for this phone only. Each call replaces what was armed before. */
    arm: (faults: Fault[]) => post('demo/faults', faults),
    newToken: async (): Promise<string> => (await (await post('demo/login')).json()).token,

    /** What the app knows as the native module `stream`. */
    async fetch({ url, method, headers, body, type }: any, done: (answer: object) => void) {
      openRequests.add(done)
      try {
        if (new URL(url, origin).origin !== origin)
          strayRequests.push(url)
        const cookie = [world, headers.Cookie].filter(Boolean).join('; ')
        const answer = await fetch(new URL(url, origin).href, { method, headers: { ...headers, cookie }, body })
        if (answer.headers.has('x-unknown-operation'))
          strayRequests.push(url)
        done({
          ok: answer.ok,
          status: answer.status,
          data: type === 'base64' ? Buffer.from(await answer.arrayBuffer()).toString('base64') : await answer.text(),
          headers: { ...Object.fromEntries(answer.headers), 'set-cookie': answer.headers.getSetCookie().join(',') },
        })
      }
      catch (error) {
        done({ ok: false, status: -1, errorMsg: (error as Error).message })
      }
      finally {
        openRequests.delete(done)
      }
    },
  }
}
