import { mapScript } from './maps/script'
import { cashierPage } from './payments/cashier'
import { drawPicture } from './pictures'

export interface StoredFile { type: string, content: string | Buffer }

const uploads = new Map<string, StoredFile>()

/** Keeps an uploaded file and gives the path at which it can be fetched. */
export function storeFile(name: string, file: StoredFile) {
  const path = `demo/uploads/${uploads.size + 1}-${name.replace(/[^\w.-]/g, '')}`
  uploads.set(path, file)
  return `/${path}`
}

/** The shop's own pictures keep their paths when the server starts anew. */
export function publishFile(name: string, file: StoredFile) {
  const path = `demo/shop/${name}`
  uploads.set(path, file)
  return `/${path}`
}

/** A file of the demo's file host: uploads, pictures drawn on request, the maps' script, the payment providers' page. */
export function fileOf(path: string): StoredFile | undefined {
  return uploads.get(path) ?? drawPicture(path) ?? mapScript(path) ?? cashierPage(path)
}
