import type { startPhone } from '../phone/phone'
import type { WalkedApp } from './walk'
import { expect } from 'vitest'
import { test } from '../phone/phone'
import { spoils, walk, walkTimeoutMs } from './walk'

async function startApp(start: typeof startPhone): Promise<WalkedApp> {
  const phone = await start({ loggedIn: true })
  const home = await phone.screen('pages/tabbar/index')
  await home.getByText('为你推荐').waitFor()
  return {
    books: await phone.readBooks(),
    arm: phone.arm,
    move: (kind, url) => phone.run(`new Promise((success, fail) => uni.${kind}({ ...${JSON.stringify({ url })}, success, fail }))`),
    stack: async () => phone.run('getCurrentPages().map(page => page.route)'),
    screen: phone.screen,
    hasOpenRequests: () => phone.openRequests.size > 0,
    hasSystemBar: async () => phone.run('getCurrentPages().at(-1).$page.meta.navigationBar.style') !== 'custom',
    takeFaults: () => [
      ...phone.errors.splice(0).map(({ message }) => `throws ${message.split('\n')[0]}`),
      ...phone.strayRequests.splice(0).map(url => `asks for the unknown ${url}`),
    ],
  }
}

// One phone at a time: an error that nobody caught reaches every phone of its process
test('every page opens', { timeout: walkTimeoutMs }, async ({ start }) => {
  expect(await walk(await startApp(start))).toEqual({})
})

test.for(Object.entries(spoils))('every page bears %s', { timeout: walkTimeoutMs }, async ([, spoil], { start }) => {
  expect(await walk(await startApp(start), spoil)).toEqual({})
})
