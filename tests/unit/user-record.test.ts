/*
 * Checks that the user store keeps the right record when answers come in the wrong order or
 * without a user.
 */
import { expect, it } from 'vitest'
import { useUserStore } from '@/common/stores'
import { answer, phone } from './uni'

it('a late record of the user undoes nothing', async () => {
  phone.storage.set('token', 'x')
  const responses: ((record: object) => void)[] = []
  // Leaves each request open and collects its `respond` in the order of asking.
  answer('customer/api/info', () => new Promise(respond => responses.push(respond)))
  const user = useUserStore()
  const requests = [user.getUserInfo(), user.getUserInfo()]
  // The later request is answered first; the older answer that follows must not overwrite it.
  responses[1]({ code: 200, userId: '1', userSex: '1' })
  responses[0]({ code: 200, userId: '1', userSex: '0' })
  await Promise.all(requests)
  expect(user.userInfo.userSex).toBe('1')
})

it('a response without a user takes nobody\'s record away', async () => {
  phone.storage.set('token', 'x')
  const user = useUserStore()
  answer('customer/api/info', { code: 200, userId: '1' })
  await user.getUserInfo()
  answer('customer/api/info', { code: 200, data: null })
  await user.getUserInfo()
  expect([user.userInfo.userId, user.isLogin]).toEqual(['1', true])
})
