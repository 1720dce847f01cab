import type { startPhone } from '../phone/phone'
import type { WalkedApp } from './walk'
import { expect } from 'vitest'
import { permissionIds } from '../../src/common/utils/permission/needs'
import { test } from '../phone/phone'
import { isIPhone } from '../phone/system'
import { spoils, walk, walkTimeoutMs } from './walk'

export async function startApp(start: typeof startPhone): Promise<WalkedApp> {
  // The user knows why the app wants the location: else its dialog would wait for a tap
  const phone = await start({ loggedIn: true, storage: { [`app-ask-${permissionIds.location[isIPhone ? 'ios' : 'android']}-prmission-time`]: true } })
  const home = await phone.screen('pages/tabbar/index')
  await expect.poll(() => home.evaluate(() => document.body.textContent), { timeout: 20_000 }).toContain('为你推荐')
  return {
    books: await phone.readBooks(),
    arm: phone.arm,
    move: (kind, url) => phone.run(`new Promise((success, fail) => uni.${kind}({ ...${JSON.stringify({ url })}, success, fail }))`),
    stack: async () => [...phone.run('getCurrentPages().map(page => page.route)')], // an array of ours: the phone's is as old as its engine
    screen: phone.screen,
    hasOpenRequests: () => phone.openRequests.size > 0,
    reconnect: phone.reconnect,
    hasSystemBar: async () => phone.run('getCurrentPages().slice(-1)[0].$page.meta.navigationBar.style') !== 'custom',
    takeFaults: () => [
      ...phone.errors.splice(0).map(({ message }) => `throws ${message.split('\n')[0]}`),
      ...phone.strayRequests.splice(0).map(url => `asks for the unknown ${url}`),
    ],
  }
}

/** A process runs one phone at a time, since an error that nobody caught reaches all of its phones. So the walks stand in several files. */
export function walkOnPhone(spoil?: keyof typeof spoils) {
  test(spoil ? `every page bears ${spoil}` : 'every page opens', { timeout: walkTimeoutMs }, async ({ start }) => {
    expect(await walk(await startApp(start), spoil && spoils[spoil])).toEqual({})
  })
}
