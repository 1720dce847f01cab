import type { Plugin } from 'vite'
import { readFile } from 'node:fs/promises'
import { extname, join, normalize } from 'node:path'
import process from 'node:process'
import { defineConfig } from 'vite'
import { loadDemo } from './demo/plugin'

/** Where the builds for the demo tenant lie. */
export const builds = process.env.DEMO_BUILDS ?? 'dist/demo'

const types: Record<string, string> = { '.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css', '.svg': 'image/svg+xml' }

/** The demo tenant, and the phone build under /phone/ for the web views of the phone tests. */
export const besideTheApp = (phoneBuild: string, caching: string): Plugin => ({
  name: 'beside-the-app',
  async configurePreviewServer({ middlewares, httpServer }) {
    const { serveDemo, serveSocket } = await loadDemo()
    httpServer.on('upgrade', serveSocket)
    middlewares.use('/phone', async (request, response, next) => {
      try {
        const path = normalize(decodeURI(request.url!.split('?')[0]))
        const content = await readFile(join(phoneBuild, path))
        response.setHeader('content-type', types[extname(path)] ?? 'application/octet-stream')
        response.setHeader('cache-control', caching)
        // On a phone the views read the app's own files from its disk
        response.end(path.endsWith('uni-app-view.umd.js') ? content.toString().replaceAll('"file://"', '""') : content)
      }
      catch {
        serveDemo(request, response, () => response.writeHead(404).end()).catch(next)
      }
    })
    middlewares.use((request, response, next) => void serveDemo(request, response, next).catch(next))
  },
})

/** Serves the built browser app. The app's own configuration would want to build it first. */
export default defineConfig({
  build: { outDir: join(builds, 'browser') },
  plugins: [besideTheApp(join(builds, 'phone'), 'max-age=3600')], // each view asks for the same scripts
})
