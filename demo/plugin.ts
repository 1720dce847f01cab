import type { Plugin, ViteDevServer } from 'vite'
import { createServer } from 'vite'

const load = (server: ViteDevServer) => server.ssrLoadModule('/demo/server.ts') as Promise<typeof import('./server')>

/** The demo tenant for a server that transforms nothing itself: it takes Vite to find the areas. */
export async function loadDemo() {
  const loader = await createServer({
    configFile: false,
    server: { middlewareMode: true, ws: false, watch: null },
    optimizeDeps: { noDiscovery: true },
  })
  return load(loader).finally(() => loader.close())
}

/** Puts the demo tenant beside the app, on the same origin. A change to it is there with the next request. */
export function demoTenant(): Plugin {
  return {
    name: 'demo-tenant',
    configureServer(server) {
      server.httpServer?.on('upgrade', (request, connection, head) => {
        load(server).then(({ serveSocket }) => serveSocket(request, connection, head), () => {}) // the next request reports the error
      })
      server.middlewares.use(async (request, response, next) => {
        try {
          const { serveDemo } = await load(server)
          await serveDemo(request, response, next)
        }
        catch (error) {
          next(error) // half-written code responds with its error, and the server keeps running
        }
      })
    },
  }
}
