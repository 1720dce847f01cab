import type { KnipConfig } from 'knip'

const scriptsOf = (text: string) => [...text.matchAll(/<script[^>]*>([\s\S]*?)<\/script>/g)].map(([, code]) => code).join('\n')

/** `npm test dead-code` finds files, exports and packages that nothing uses. */
export default {
  entry: [
    '{vite,vite.preview,vitest}.config.ts',
    'src/main.ts',
    // Found by their place or their tag
    'src/pages/**/*.{vue,nvue}',
    'src/subNVue/*.nvue',
    'src/components/list/*/*.vue',
    'src/components/base/{app-button,app-page/app-page}.vue',
    'src/common/messages/native-view.ts',
    // For pages to come
    'src/components/base/background-image.vue',
    'demo/{server,plugin,areas/*}.ts',
    'tests/routes/*.ts',
    // Run by themselves, in a view or as a process
    'src/**/*.browser.ts',
    'build/{icon-font,pictures/render}.mjs',
    'bench/{phone,without-wasm,empty/**/*}.{ts,vue}',
    'tests/{unit,browser,phone,walk}/**/*.test.ts',
    'tests/{serve,unit/uni,look/side-by-side}.ts',
    'tests/phone/runtime/index.js',
  ],
  project: ['{src,demo,tests,bench,build}/**/*.{ts,js,mjs,vue,nvue}'],
  compilers: { nvue: scriptsOf },
  ignoreExportsUsedInFile: true,
  ignoreIssues: {
    'src/common/utils/map/tencentApi.ts': ['exports', 'nsExports'], // called as one of two providers
    'tests/phone/runtime/native-document.ts': ['exports'], // a global of the bundle that it is injected into
  },
  ignoreDependencies: [
    '@dcloudio/uni-.+', // the runtime's packages load each other by name
    'rollup', // comes with vite, and serves only for its types
    'bun', // a command of tests/run.ts
    '@mdn/browser-compat-data', // by `createRequire`
  ],
  // These would run the project's configuration, which wants an API address
  vite: false,
  vitest: false,
} satisfies KnipConfig
