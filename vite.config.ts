import process from 'node:process'
import uniPlugin from '@dcloudio/vite-plugin-uni'
import uniPages from '@uni-helper/vite-plugin-uni-pages'
import unocss from 'unocss/vite'
import { defineConfig } from 'vite'

const uni = (uniPlugin as unknown as { default: typeof uniPlugin }).default

export default defineConfig({
  plugins: [
    uniPages({ dts: 'src/pages.d.ts', exclude: ['**/components/**'], homePage: 'pages/splash' }),
    unocss(),
    uni(),
  ],
  server: { port: Number(process.env.PORT) || 5173 },
})
