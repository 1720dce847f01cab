import { mapScript } from './maps/script'
import { drawPicture } from './pictures'

export interface StoredFile { type: string, content: string | Buffer }

const uploads = new Map<string, StoredFile>()

/** Keeps an uploaded file and gives the path at which it can be fetched. */
export function storeFile(name: string, file: StoredFile) {
  const path = `demo/uploads/${uploads.size + 1}-${name.replace(/[^\w.-]/g, '')}`
  uploads.set(path, file)
  return `/${path}`
}

/** A file of the demo's file host: an upload, a picture drawn on request, or the script of the maps. */
export function fileOf(path: string): StoredFile | undefined {
  return uploads.get(path) ?? drawPicture(path) ?? mapScript(path)
}
