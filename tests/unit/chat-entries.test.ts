import { afterEach, expect, it, vi } from 'vitest'
import { answer, phone } from './uni'
import '@/common/follow-login' // these are compiled here, not on the first test's time
import '@/pages/public/msg/use-message-centre'

vi.mock('@dcloudio/uni-app', () => ({ onShow: (show: () => void) => show(), onHide: () => {}, onUnload: () => {} }))

afterEach(() => {
  vi.unstubAllEnvs()
  vi.useRealTimers()
})

async function logInToBuild(socketUrl: string) {
  vi.stubEnv('VITE_IM_SOCKET_URL', socketUrl)
  vi.resetModules()
  phone.storage.set('token', 'first')
  await (await import('@/common/messages')).messagesReady()
}

it('a build without a socket URL offers no chat and never asks the messaging server, but shows the shop\'s messages', async () => {
  await logInToBuild('')
  const { followLogin } = await import('@/common/follow-login')
  const { hasChat, useCustomerService } = await import('@/common/hooks/use-customer-service')
  const { useIMStore, useUserStore } = await import('@/common/stores')
  const { useMessageCentre } = await import('@/pages/public/msg/use-message-centre')
  await import('@/common/utils/IM') // a phone has it loaded in any build
  vi.useFakeTimers()
  answer('customer/api/info', { code: 200, userId: '7' })
  answer('message/group/count', { code: 200, data: [{ type: 2, unreadCount: 3, title: '已发货' }] })
  answer('store/', ({ url, data }) => ({ code: 200, data: { customerServiceUrl: JSON.stringify([url, data]).includes('with-phone') ? '4000001001' : '' } }))

  followLogin()
  await useUserStore().getUserInfo()
  const { groups, chats } = useMessageCentre()
  const stores = ['with-phone', 'without'].map(storeId => useCustomerService(() => ({ storeId }), () => ({})))
  useIMStore().refreshUnread()
  await vi.advanceTimersByTimeAsync(60_000)
  await vi.dynamicImportSettled()

  expect([hasChat, ...stores.map(({ canContact }) => canContact.value)]).toEqual([false, true, false])
  expect(groups.value[1].row).toMatchObject({ unread: 3, preview: '已发货' })
  expect([chats.isLoading.value, chats.failure.value]).toEqual([false, ''])
  expect(phone.requests.filter(({ url }) => url.includes('mytio'))).toEqual([])
  expect(uni.connectSocket).not.toHaveBeenCalled()
})

const link = { code: 200, data: { chatlinkid: 5, chat: { bizid: 8 } } }

it.each<[string, () => object, { chats: number, toasts: number }]>([
  ['opens once', () => link, { chats: 1, toasts: 0 }],
  ['says that the network is down', () => Promise.reject(new Error('request:fail')), { chats: 0, toasts: 1 }],
  ['stays shut for a user who has moved on', async () => {
    await Promise.resolve()
    phone.pages.pop()
    return link
  }, { chats: 0, toasts: 0 }],
])('a store\'s chat, tapped twice, %s', async (_, response, outcome) => {
  await logInToBuild('/im')
  const { openStoreChat } = await import('@/common/hooks/use-customer-service')
  phone.pages.push({ route: 'pages/tabbar/index' }, { route: 'pages/store/index' })
  answer('store/chat', response)
  await Promise.all([openStoreChat({ storeId: 2 }), openStoreChat({ storeId: 2 })])
  expect({ chats: vi.mocked(uni.navigateTo).mock.calls.length, toasts: phone.toasts.length }).toEqual(outcome)
})
