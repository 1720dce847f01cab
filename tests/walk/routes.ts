import type { Books } from '../../demo/areas/books'
import { readdirSync } from 'node:fs'

/** What opens a route with content, for the demo's shopper in a new world. */
type Query = string | ((books: Books, origin: string) => string)

const folder = new URL('../routes/', import.meta.url)

/** Every route with its query: the files of tests/routes together. */
export async function routeTable(): Promise<Record<string, Query>> {
  const tables = await Promise.all(readdirSync(folder).map(async file => (await import(/* @vite-ignore */ new URL(file, folder).pathname)).default))
  return Object.assign({}, ...tables)
}

/** The routes whose path matches, as the app opens them. */
export async function routeUrls(books: Books, origin: string, wanted = '') {
  return Object.entries(await routeTable()).filter(([route]) => new RegExp(wanted).test(route)).sort(([a], [b]) => a.localeCompare(b)).map(([route, query]) => {
    const text = typeof query === 'string' ? query : query(books, origin)
    return { route, url: `/${route}${text && `?${text}`}` }
  })
}
