import type { Plugin } from 'vite'
import { readFile } from 'node:fs/promises'
import { extname, join } from 'node:path'
import process from 'node:process'
import { defineConfig } from 'vite'
import { demoTenant } from './demo/plugin'

/** Where the builds for the demo tenant lie. */
const built = process.env.DEMO_BUILDS ?? 'dist/demo'

const types: Record<string, string> = { '.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css', '.svg': 'image/svg+xml' }

/** The phone build's files under /phone/, for the web views of the phone tests. */
function phoneFiles(): Plugin {
  return {
    name: 'phone-files',
    configurePreviewServer: server => void server.middlewares.use('/phone', async (request, response) => {
      const path = decodeURI(request.url!.split('?')[0])
      try {
        const content = await readFile(join(built, 'phone', path))
        response.setHeader('content-type', types[extname(path)] ?? 'application/octet-stream')
        response.end(content)
      }
      catch {
        response.writeHead(404).end()
      }
    }),
  }
}

/** Serves the built app beside the demo tenant. The app's own configuration would want to build it first. */
export default defineConfig({
  build: { outDir: join(built, 'browser') },
  plugins: [phoneFiles(), demoTenant()],
})
