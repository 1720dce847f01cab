import type { ImCommandName } from './commands'
import { parseJson } from '@/common/utils/json'
import { Utf8Decoder, Utf8Encoder } from '@/common/utils/utf8'
import { ImCommand } from './commands'

/** One socket message: five characters of command code, then the body as JSON. */
export interface ImFrame {
  /** Absent for a code that the app does not know. */
  name?: ImCommandName
  /** An empty text where there is none, or none that can be read. */
  body: unknown
}

const codeLength = 5
const compressionMark = 'x'.charCodeAt(0)

let decompress: (bytes: Uint8Array) => Uint8Array

/** To be awaited before frames arrive. The library fills large tables as it loads, which the app's start is spared. */
export async function loadDecompressor() {
  decompress ??= (await import('./decompress')).decompressSync
}

export function padCommandCode(code: number) {
  return code < 0 ? `-${String(-code).padStart(codeLength - 1, '0')}` : String(code).padStart(codeLength, '0')
}

export const imCommandNames = new Map(Object.entries(ImCommand).map(([name, code]) => [padCommandCode(code), name as ImCommandName]))

export function encodeFrame(code: number, body?: unknown) {
  return new Utf8Encoder().encode(padCommandCode(code) + (body ? JSON.stringify(body) : '')).buffer
}

/** An "x" in the first two bytes says that gzip or zlib follows. Nothing for bytes that don't inflate, or are no UTF-8. */
export function decodeFrame(message: ArrayBuffer): ImFrame | undefined {
  try {
    const bytes = new Uint8Array(message)
    const isCompressed = bytes.subarray(0, 2).includes(compressionMark)
    const text = new Utf8Decoder().decode(isCompressed ? decompress(bytes.subarray(2)) : bytes)
    return { name: imCommandNames.get(text.slice(0, codeLength)), body: parseJson(text.slice(codeLength)) ?? '' }
  }
  catch {}
}
