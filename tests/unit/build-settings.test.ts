import { afterEach, expect, it, vi } from 'vitest'
import { checkSettings } from '../../build/check-settings'

const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
afterEach(() => void warn.mockClear())

const shop = {
  VITE_API_BASE: 'https://api.example',
  VITE_TENANT: 'a1',
  VITE_SHARE_BASE: 'https://shop.example',
  VITE_TENCENT_MAP_API: 'https://maps.example',
  VITE_TENCENT_MAP_SCRIPT: 'https://maps.example',
}
const otherMaps = { VITE_TENCENT_MAP_API: '', VITE_TENCENT_MAP_SCRIPT: '', VITE_GOOGLE_MAP_API: 'https://maps.example', VITE_GOOGLE_MAP_SCRIPT: 'https://maps.example' }

it.each([
  ['phone', {}, ''],
  ['browser', { VITE_SHARE_BASE: '' }, ''],
  ['browser', { VITE_API_BASE: '/api', VITE_IM_SOCKET_URL: '/im' }, ''],
  ['phone', otherMaps, ''],
  ['phone', { VITE_API_BASE: '/api' }, 'VITE_API_BASE'],
  ['browser', { VITE_API_BASE: 'api.example' }, 'VITE_API_BASE'],
  ['browser', { VITE_API_BASE: 'http://api.example' }, 'VITE_API_BASE'],
  ['phone', { VITE_IM_SOCKET_URL: 'ws://im.example' }, 'VITE_IM_SOCKET_URL'],
  ['browser', { VITE_TENANT: undefined }, 'VITE_TENANT'],
])('a %s build with %o is stopped for: %s', (platform, settings, culprit) => {
  const check = () => checkSettings({ ...shop, ...settings }, platform === 'phone')
  if (culprit)
    expect(check).toThrow(culprit)
  else
    check()
  expect(warn).not.toHaveBeenCalled()
})

it.each([
  ['phone', { VITE_SHARE_BASE: '' }, 'links'],
  ['browser', { VITE_SHARE_BASE: 'shop.example' }, 'links'],
  ['phone', { VITE_TENCENT_MAP_API: '' }, 'maps'],
  ['browser', { VITE_TENCENT_MAP_SCRIPT: undefined }, 'maps'],
])('a %s build with %o warns of its %s', (platform, settings, subject) => {
  checkSettings({ ...shop, ...settings }, platform === 'phone')
  expect(warn).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(subject))
})
