import { hasPage } from './known-pages'

/** The page of a store: in the mall, or around the corner (type 2). Nothing while the app has no such page. */
export function storePage(store?: { type?: number | string }) {
  const page = Number(store?.type) === 2 ? '/pages/nearby/store/info' : '/pages/store/index'
  return hasPage(page) ? page : undefined
}
