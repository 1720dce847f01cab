/*
 * Gives the app real WebSocket connections in the shape of a native module that works with ids and
 * events. The app registers one listener for each kind of event; all sockets share it, and the
 * `id` in every event tells them apart. `open` finds the socket for a later `send` or `close`.
 */
import { inject } from 'vitest'
import WebSocket from 'ws'

interface Binary { base64: string }

/** The phone's sockets, until the app ends. */
export function sockets() {
  const open = new Map<string, WebSocket>()
  const listeners = new Map<string, (event: object) => void>()
  // Registering again under the same name replaces the earlier listener.
  const listen = (name: string) => (listener: (event: object) => void) => void listeners.set(name, listener)

  return {
    /** What the app knows as the native module `uni-webSocket`. */
    module: {
      onopen: listen('open'),
      onmessage: listen('message'),
      onerror: listen('error'),
      onclose: listen('close'),
      WebSocket({ id, url, protocol, header }: { id: string, url: string, protocol?: string, header?: Record<string, string> }) {
        const tell = (name: string, event = {}) => listeners.get(name)?.({ id, ...event })
        // A relative address is resolved against the tests' server, while an absolute one keeps
        // its own host.
        open.set(id, new WebSocket(new URL(url, inject('origin')), protocol || [], { headers: header })
          .on('open', () => tell('open'))
          .on('message', (data: Buffer, isBinary) => tell('message', { data: isBinary ? { '@type': 'binary', 'base64': data.toString('base64') } : String(data) }))
          .on('error', () => tell('error'))
          .on('close', (code, reason) => tell('close', { code, reason: String(reason) })))
      },
      send: ({ id, data }: { id: string, data: string | Binary }) => open.get(id)!.send(typeof data === 'string' ? data : Buffer.from(data.base64, 'base64')),
      close: ({ id, args }: { id: string, args: { code?: number } }) => open.get(id)?.close(args.code),
    },
    end() {
      // Listeners go first, so the close events that `terminate` causes no longer reach the app.
      listeners.clear()
      open.forEach(socket => socket.terminate())
    },
  }
}
