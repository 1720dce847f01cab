import type { Fault } from '../../demo/faults'
import { randomUUID } from 'node:crypto'
import { inject } from 'vitest'

/** The phone's line to the demo tenant. It keeps the visitor's world, whatever the app does with its cookies. */
export function network() {
  const origin = inject('origin')
  const world = `demo-world=${randomUUID()}`
  const post = (path: string, body?: unknown) => fetch(`${origin}/${path}`, { method: 'POST', headers: { cookie: world }, body: JSON.stringify(body) })

  return {
    /** Lets things go wrong on the server, for this phone only. Each call replaces what was armed before. */
    arm: (faults: Fault[]) => post('demo/faults', faults),
    newToken: async (): Promise<string> => (await (await post('demo/login')).json()).token,

    /** What the app knows as the native module `stream`. */
    async fetch({ url, method, headers, body, type }: any, done: (answer: object) => void) {
      try {
        const cookie = [world, headers.Cookie].filter(Boolean).join('; ')
        const answer = await fetch(new URL(url, origin).href, { method, headers: { ...headers, cookie }, body })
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
    },
  }
}
