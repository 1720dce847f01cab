import { drawPicture } from './pictures'

export interface StoredFile { type: string, content: string | Buffer }

const uploads = new Map<string, StoredFile>()

/** Keeps an uploaded file and gives the path at which it can be fetched. */
export function storeFile(name: string, file: StoredFile) {
  const path = `demo/uploads/${uploads.size + 1}-${name.replace(/[^\w.-]/g, '')}`
  uploads.set(path, file)
  return `/${path}`
}

/** A file of the demo's file host: an upload, or a picture drawn on request. */
export function fileOf(path: string): StoredFile | undefined {
  return uploads.get(path) ?? drawPicture(path)
}
