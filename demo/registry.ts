/*
 * Gathers the modules in `areas/` into one route finder and one list of services. This runs when
 * the module loads, so an area without a usable export stops the load rather than a later request.
 */
import type { Service } from './decoration/services'
import type { Dictionaries } from './dictionaries'
import type { Routes } from './routes'
import { serviceRoutes } from './decoration/services'
import { dictionaryRoutes } from './dictionaries'
import { createRouter } from './router'

/** What a file in `areas/` may export. Every file there is served automatically. */
interface Area {
  routes?: Routes
  dictionaries?: Dictionaries
  services?: Service[]
}

const areas = Object.entries(import.meta.glob<Area>('./areas/*.ts', { eager: true }))

for (const [file, { routes, dictionaries, services }] of areas) {
  if (!routes && !dictionaries && !services)
    throw new Error(`demo: ${file} exports none of "routes", "dictionaries" and "services"`)
}

export const services = areas.flatMap(([, area]) => area.services ?? [])

/**
 * The keys name the owner in the router's error when two sources handle the same operation.
 */
export const findRoute = createRouter({
  ...Object.fromEntries(areas.map(([file, area]) => [file, area.routes ?? {}])),
  './dictionaries.ts': dictionaryRoutes(areas.map(([, area]) => area.dictionaries ?? {})),
  './decoration/services.ts': serviceRoutes(services),
})
