import uniPlugin from '@dcloudio/vite-plugin-uni'
import { defineConfig } from 'vite'

const uni = (uniPlugin as unknown as { default: typeof uniPlugin }).default

/** The least that the runtime can do: what the app's own speed is compared with. */
export default defineConfig({ plugins: [uni()] })
