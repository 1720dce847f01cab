import type { Plugin } from 'vite'
import { serveDemo } from './server'

/** Puts the demo tenant beside the app, on the same origin, in development and in the preview server. */
export function demoTenant(): Plugin {
  return {
    name: 'demo-tenant',
    configureServer: server => void server.middlewares.use(serveDemo),
    configurePreviewServer: server => void server.middlewares.use(serveDemo),
  }
}
