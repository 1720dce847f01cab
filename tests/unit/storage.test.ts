import { expect, it, vi } from 'vitest'
import { deviceItem } from '@/common/storage'
import { useUserStore } from '@/common/stores'
import { findInSources } from './sources'
import { phone } from './uni'

it('gives back what was stored, and nothing for a key that is missing', () => {
  const item = deviceItem<unknown>('thing')
  for (const value of [0, false, 'text', { list: [1] }]) {
    item.set(value)
    expect(item.get()).toEqual(value)
  }
  item.remove()
  expect(item.get()).toBeUndefined()
})

it('clears the user\'s values at a logout, whoever wrote them, and keeps the device\'s', async () => {
  vi.resetModules()
  const elsewhere = await import('@/common/storage') // an earlier run, or a native view
  elsewhere.userItem('draft').set({ idNumber: '1' })
  elsewhere.userItem('draft-2').set('text')
  elsewhere.deviceItem('seen').set(true)
  phone.storage.set('token', 'of an older version')

  await useUserStore().outLogin()
  expect(Object.fromEntries(phone.storage)).toEqual({ seen: true, cookies: '' })
})

it('has each key declared once, so that it has one type and one scope', () => {
  const keys = findInSources(/(?:device|user)Item(?:<.*?>)?\('([^']+)'\)/g)
  expect(keys).toContain('token')
  expect(keys.filter((key, index) => keys.indexOf(key) !== index)).toEqual([])
})
