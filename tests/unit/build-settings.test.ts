import { afterEach, expect, it, vi } from 'vitest'
import { checkSettings } from '../../build/check-settings'

const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
afterEach(() => void warn.mockClear())

const shop = { VITE_API_BASE: 'https://api.example', VITE_TENANT: 'a1', VITE_SHARE_BASE: 'https://shop.example' }

it.each([
  ['phone', {}, ''],
  ['browser', { VITE_SHARE_BASE: '' }, ''],
  ['browser', { VITE_API_BASE: '/api', VITE_IM_SOCKET_URL: '/im' }, ''],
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
  ['phone', ''],
  ['browser', 'shop.example'],
])('a %s build warns of links that would begin with "%s"', (platform, VITE_SHARE_BASE) => {
  checkSettings({ ...shop, VITE_SHARE_BASE }, platform === 'phone')
  expect(warn).toHaveBeenCalledOnce()
})
