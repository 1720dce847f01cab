import { parse } from 'acorn'
import { expect, inject, it } from 'vitest'
import { ecmaVersion } from '../../build/oldest-phones'

const scripts = ['app-service.js', 'app-config-service.js', 'app-renderjs.js', 'uni-app-view.umd.js', 'subNVue/tabbar.js', 'pages/public/msg/detail.js']

it.for(scripts)('old phones can read %s', async (file) => {
  const code = await (await fetch(`${inject('origin')}/phone/${file}`)).text()
  expect(() => parse(code, { ecmaVersion })).not.toThrow()
})
