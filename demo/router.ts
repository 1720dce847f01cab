import type { Handler, Routes } from './routes'
import { unescape } from 'node:querystring'

interface Route { method: string, segments: string[], handler: Handler }

const isParam = (segment: string) => segment.startsWith(':')

/** Sorts `main/count` before `main/:id`, whichever area has either. */
const rank = ({ segments }: Route) => segments.map(segment => Number(isParam(segment))).join('')

/** Gives the function that finds a request's handler. Two areas cannot both handle one operation. */
export function createRouter(routesByArea: Record<string, Routes>) {
  const owners = new Map<string, string>()
  const routes: Route[] = []
  for (const [area, own] of Object.entries(routesByArea)) {
    for (const [key, handler] of Object.entries(own)) {
      const [, method, path] = /^(GET|POST|PUT|DELETE) ([^\s/?][^\s?]*)$/.exec(key) ?? []
      if (!path)
        throw new Error(`demo: "${key}" in ${area} should read like "GET customer/api/cart/:id"`)
      const operation = key.replace(/\/:[^/]+/g, '/:')
      if (owners.has(operation))
        throw new Error(`demo: "${key}" is answered by both ${owners.get(operation)} and ${area}`)
      owners.set(operation, area)
      routes.push({ method, segments: path.split('/'), handler })
    }
  }
  routes.sort((a, b) => rank(a).localeCompare(rank(b)))

  /** `path` is still percent-encoded, so that a slash inside a value does not split it. */
  return (method: string | undefined, path: string) => {
    const asked = path.split('/')
    const route = routes.find(route => route.method === method
      && route.segments.length === asked.length
      && route.segments.every((segment, i) => isParam(segment) ? asked[i] : segment === asked[i]))
    return route && {
      handler: route.handler,
      params: Object.fromEntries(route.segments.flatMap((segment, i) => isParam(segment) ? [[segment.slice(1), unescape(asked[i])]] : [])),
    }
  }
}
