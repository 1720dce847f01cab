import { fileURLToPath } from 'node:url'
import shared from '@dcloudio/uni-cli-shared'
import { transformWithEsbuild } from 'vite'
import { defineConfig } from 'vitest/config'
import { compileScript, parse } from 'vue/compiler-sfc'

/** Keeps what `#ifdef` means for the phone. */
function asOnPhone() {
  shared.initPreContext('app')
  return {
    name: 'as-on-phone',
    enforce: 'pre' as const,
    transform: (code: string, id: string) => code.includes('#if') && id.includes('/src/') ? { code: shared.preJs(code, id), map: null } : null,
  }
}

/** Lets unit tests import components. What is drawn is up to `tests/unit/tree.ts`. */
function components() {
  return {
    name: 'components',
    transform(code: string, id: string) {
      if (!id.endsWith('.vue'))
        return
      const templateOptions = { compilerOptions: { isNativeTag: (tag: string) => /^[a-z]+$/.test(tag) } }
      const { content } = compileScript(parse(code).descriptor, { id, inlineTemplate: true, propsDestructure: true, templateOptions })
      return transformWithEsbuild(content, `${id}.ts`)
    },
  }
}

/** Tests of the built app as its user sees it. */
function screens(name: string) {
  return {
    test: {
      name,
      include: [`tests/${name}/**/*.test.ts`],
      globalSetup: 'tests/serve.ts',
      testTimeout: 60_000,
      expect: { poll: { timeout: 10_000 } }, // as long as Playwright waits for what is on the screen
    },
  }
}

export default defineConfig({
  test: {
    projects: [
      {
        mode: 'demo',
        plugins: [asOnPhone(), components()],
        resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
        test: { name: 'unit', include: ['tests/unit/**/*.test.ts'], setupFiles: 'tests/unit/uni.ts', testTimeout: 30_000 },
      },
      screens('browser'),
      screens('phone'),
      screens('walk'),
      {
        test: {
          ...screens('iphone').test,
          include: [...['start', 'pay', 'join', 'promotions', 'chat'].map(name => `tests/phone/${name}.test.ts`), 'tests/walk/phone.test.ts'],
          env: { ENGINE: 'webkit' },
          testTimeout: 180_000, // it draws without the help of a graphics card
        },
      },
    ],
  },
})
