import { expect } from 'vitest'
import { test } from './phone'

test('a closed app does nothing more, so that it cannot fail the next test', async ({ start }) => {
  const phone = await start({ faults: [{ path: 'demo/books', delay: 1500 }] })
  await phone.screen('pages/tabbar/index')
  const request = (then: string) => `uni.request({ url: '/order/api/demo/books', complete() { ${then} } })`
  phone.run(request(`console.log('still running'); plus.webview.create('', 'late')`))
  await phone.restart()
  await phone.run(`new Promise((done) => { ${request('done()')} })`) // asked later, so answered later
  expect(phone.errors.splice(0)).toEqual([])
  expect(phone.log).not.toContain('still running')
})
