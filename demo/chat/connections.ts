import type { World } from '../world'
import { deflateSync, gzipSync } from 'node:zlib'
import { defineState } from '../world'

/** A socket whose handshake has been accepted. */
export interface Connection {
  write: (bytes: Buffer) => void
  cut: () => void
  /** From now on nothing comes from the server, though no end of the connection notices. */
  die: (hears: boolean) => void
  /** The chat link that is on its screen. */
  openLink?: string
}

/** How the messaging server treats this visitor. `POST /demo/chat` changes it. */
export interface Conditions {
  compress?: 'gzip' | 'zlib' | false
  /** Every connection is cut, and so is each new one. */
  down?: boolean
  /** Handshakes are answered with this error code. */
  refuse?: number | false
  /** What the shopper says and asks for in a conversation is answered with this frame, or with none, and has no effect. */
  reject?: [code: number, body: object] | 'silently' | false
  /** What the shopper says takes so many milliseconds to come back. */
  delay?: number
}

export const linkOf = defineState(() => ({ connections: new Set<Connection>(), conditions: {} as Conditions }))

export const commands = { tip: 16, handshake: 599, welcome: 600, say: 602, said: 603, askHistory: 604, history: 605, error: 701, focus: 710 }

export function frame(code: number, body: unknown, compress?: Conditions['compress']) {
  const plain = Buffer.from(String(code).padStart(5, '0') + JSON.stringify(body))
  return compress ? Buffer.concat([Buffer.from('x1'), (compress === 'gzip' ? gzipSync : deflateSync)(plain)]) : plain
}

/** To all of the shopper's devices. */
export function push(world: World, code: number, body: unknown) {
  const { connections, conditions } = linkOf(world)
  connections.forEach(({ write }) => write(frame(code, body, conditions.compress)))
}
