import type { TestProject } from 'vitest/node'
import { chromium } from 'playwright-core'
import { preview } from 'vite'
import { chromiumPath } from './chromium'

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the built app and the demo tenant are served. */
    origin: string
    /** The URL of the one browser that all tests share. */
    browser: string
  }
}

export default async function serve({ provide }: TestProject) {
  const browser = await chromium.launchServer({ executablePath: chromiumPath() })
  const server = await preview({ configFile: 'vite.preview.config.ts', preview: { port: 0, host: '127.0.0.1' } })
  provide('browser', browser.wsEndpoint())
  provide('origin', server.resolvedUrls!.local[0].replace(/\/$/, ''))
  return async () => {
    await browser.close()
    await server.close()
  }
}
