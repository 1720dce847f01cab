import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { messagesReady } from '@/common/messages'
import { openUrl, openWechatMiniProgram } from '@/common/platform/other-apps'
import { phone } from './uni'

beforeAll(() => messagesReady)

const openURL = vi.fn()
const launchMiniProgram = vi.fn()
let shareServices: object[] = []

beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal('plus', { runtime: { openURL }, share: { getServices: (done: (services: object[]) => void) => done(shareServices) } })
})

it('opens mini programs through WeChat, and says so when it is missing', () => {
  shareServices = [{ id: 'qq' }]
  openWechatMiniProgram({ appId: 'gh_1', path: 'pages/index?id=1' })
  expect(phone.toasts).toEqual(['请安装微信'])
  shareServices = [{ id: 'qq' }, { id: 'weixin', launchMiniProgram }]
  openWechatMiniProgram({ appId: 'gh_1', path: 'pages/index?id=1' })
  expect(launchMiniProgram).toHaveBeenCalledWith({ id: 'gh_1', path: 'pages/index?id=1', type: 0 })
})

it('hands only web addresses to the system', () => {
  vi.spyOn(console, 'error').mockReturnValue()
  for (const url of ['https://shop.example/a?b=1', 'HTTP://shop.example', 'javascript:alert(1)//http://x', 'file:///etc/hosts', 'tel:110', ''])
    openUrl(url)
  expect(openURL.mock.calls.map(([url]) => url)).toEqual(['https://shop.example/a?b=1', 'HTTP://shop.example'])
})
