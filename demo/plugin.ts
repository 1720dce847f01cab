import type { Plugin } from 'vite'

/** Puts the demo tenant beside the app, on the same origin. A change to it is there with the next request. */
export function demoTenant(): Plugin {
  return {
    name: 'demo-tenant',
    configureServer(server) {
      server.middlewares.use(async (request, response, next) => {
        try {
          const { serveDemo } = await server.ssrLoadModule('/demo/server.ts') as typeof import('./server')
          await serveDemo(request, response, next)
        }
        catch (error) {
          next(error) // half-written code answers with its fault, and the server lives on
        }
      })
    },
  }
}
