/*
 * Collects a request body and splits it into fields and files. Multipart is handled as bytes,
 * before the text conversion that would damage files.
 */
import type { IncomingMessage } from 'node:http'
import type { UploadedPart } from './routes'

async function readAll(request: IncomingMessage) {
  const chunks: Buffer[] = []
  for await (const chunk of request)
    chunks.push(chunk as Buffer)
  // Joined before decoding, so a character split between chunks stays whole.
  return Buffer.concat(chunks)
}

/** The fields and files of a request body: form, JSON or multipart. */
export async function readBody(request: IncomingMessage) {
  const type = request.headers['content-type'] ?? ''
  const body = await readAll(request)
  if (type.includes('multipart/form-data'))
    return readParts(body, type.split('boundary=')[1])
  const text = body.toString('utf8')
  if (!text)
    return { fields: {}, files: {} }
  // Text starting with a bracket counts as JSON whatever its type says. An array is wrapped as
  // list, so fields stays an object.
  if (type.includes('json') || /^[[{]/.test(text)) {
    const value = JSON.parse(text)
    return { fields: Array.isArray(value) ? { list: value } : value, files: {} }
  }
  return { fields: Object.fromEntries(new URLSearchParams(text)), files: {} }
}

function readParts(body: Buffer, boundary: string) {
  const fields: Record<string, string> = {}
  const files: Record<string, UploadedPart> = {}
  // latin1 keeps one character for each byte, so positions in the text are positions in the body
  for (const part of body.toString('latin1').split(`--${boundary}`).slice(1, -1)) {
    const headEnd = part.indexOf('\r\n\r\n')
    const head = Buffer.from(part.slice(0, headEnd), 'latin1').toString('utf8')
    // Skips the blank line after the head and drops the line break before the next boundary.
    const content = Buffer.from(part.slice(headEnd + 4, -2), 'latin1')
    const field = /name="([^"]*)"/.exec(head)?.[1] ?? ''
    const name = /filename="([^"]*)"/.exec(head)?.[1]
    // A filename, even an empty one, makes the part a file.
    if (name === undefined)
      fields[field] = content.toString('utf8')
    else
      files[field] = { name, type: /content-type: *(\S+)/i.exec(head)?.[1] ?? 'application/octet-stream', content }
  }
  return { fields, files }
}
