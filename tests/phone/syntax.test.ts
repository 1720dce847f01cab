import { parse } from 'acorn'
import { expect, inject, it } from 'vitest'

/** What the oldest phones can read, those of build/old-phones.ts. With one newer letter the app stays white there. */
const ecmaVersion = 2019

it.for(['app-service.js', 'app-config-service.js', 'app-renderjs.js', 'uni-app-view.umd.js', 'subNVue/tabbar.js', 'pages/public/msg/detail.js'])('old phones can read %s', async (file) => {
  const code = await (await fetch(`${inject('origin')}/phone/${file}`)).text()
  expect(() => parse(code, { ecmaVersion })).not.toThrow()
})
