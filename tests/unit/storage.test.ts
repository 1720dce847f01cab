/*
 * Checks how long stored values live: until removed, until a logout, or until another user logs
 * in. The cases run on the in-memory phone of `./uni`, whose server answers decide which user a
 * login belongs to, and they look both through the items and straight into `phone.storage`.
 */
import { expect, it, vi } from 'vitest'
import { useLogin } from '@/common/hooks/use-login'
import { deviceItem, userItem } from '@/common/storage'
import { useUserStore } from '@/common/stores'
import { findInSources } from './sources'
import { answer, phone } from './uni'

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
  // The import that follows gets a fresh copy of the module, while the user store keeps the copy
  // loaded above. The logout therefore can't rely on keys that were noted in memory when they were
  // written.
  vi.resetModules()
  const elsewhere = await import('@/common/storage') // an earlier run, or a native view
  elsewhere.userItem('draft').set({ idNumber: '1' })
  elsewhere.userItem('draft-2').set('text')
  elsewhere.deviceItem('seen').set(true)
  phone.storage.set('token', 'of an older version')

  await useUserStore().outLogin()
  expect(Object.fromEntries(phone.storage)).toEqual({ seen: true, cookies: '' })
})

it.each([
  ['the same user after an expired login', '7', true, 'typed'],
  ['another user after an expired login', '8', true, undefined],
  ['the same user over a running login', '7', false, 'typed'],
  ['another user over a running login', '8', false, undefined],
])('%s finds what is theirs', async (_, userId, isExpired, found) => {
  const { login } = useLogin()
  const draft = userItem('draft')
  answer('customer/api/info', { code: 200, userId: '7' })
  await login('first')
  draft.set('typed')
  if (isExpired) {
    // Ending the login only hides the draft: the next login brings it back if the user id is again
    // 7.
    useUserStore().endLogin()
    expect(draft.get()).toBeUndefined()
  }
  answer('customer/api/info', { code: 200, userId })
  await login('second')
  expect([draft.get(), phone.storage.get('token'), phone.storage.has('leftBehind')]).toEqual([found, 'second', false])
})

it('has each key declared once, so that it has one type and one scope', () => {
  const keys = findInSources(/(?:device|user)Item(?:<.*?>)?\('([^']+)'\)/g)
  expect(keys).toContain('token')
  // Keeps each repeat of an earlier key: a, b, a would give a.
  expect(keys.filter((key, index) => keys.indexOf(key) !== index)).toEqual([])
})
