import type { LocationUrl } from 'virtual:uni-pages'

type WithQuery<Path extends string> = Path | `${Path}?${string}`

/** A route that the app has, with or without a query. The build writes the routes' type from the pages' files. */
export type PageUrl = WithQuery<LocationUrl>

type Below<Url> = Url extends `/pages/${infer Path}` ? Path : never

/** The same without its leading "/pages/", as payments name where they lead. */
export type PagePath = Below<PageUrl>
