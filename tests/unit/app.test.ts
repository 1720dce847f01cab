import { beforeEach, expect, it, vi } from 'vitest'
import { openUrl, openWechatMiniProgram } from '@/common/platform/other-apps'
import { openPayPage } from '@/common/platform/payment/web-page'
import { phone } from './uni'

const openURL = vi.fn()
const launchMiniProgram = vi.fn()
let shareServices: object[] | undefined
const getServices = (done: (services: object[]) => void, failed: (error: object) => void) => shareServices ? done(shareServices) : failed({ code: -1 })

beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal('plus', { nativeUI: { toast: (text: string) => phone.toasts.push(text) }, runtime: { openURL }, share: { getServices } })
})

it('opens mini programs through WeChat, and says why it cannot', () => {
  shareServices = undefined
  openWechatMiniProgram({ appId: 'gh_1', path: 'pages/index?id=1' })
  shareServices = [{ id: 'qq' }]
  openWechatMiniProgram({ appId: 'gh_1', path: 'pages/index?id=1' })
  expect(phone.toasts).toEqual(['获取微信服务列表失败:{"code":-1}', '请安装微信'])
  shareServices = [{ id: 'qq' }, { id: 'weixin', launchMiniProgram }]
  openWechatMiniProgram({ appId: 'gh_1', path: 'pages/index?id=1' })
  expect(launchMiniProgram).toHaveBeenCalledWith({ id: 'gh_1', path: 'pages/index?id=1', type: 0 })
})

it('hands only web URLs to the system', () => {
  vi.spyOn(console, 'error').mockReturnValue()
  for (const url of ['https://shop.example/a?b=1', 'HTTP://shop.example', 'javascript:alert(1)//http://x', 'file:///etc/hosts', 'tel:110', ''])
    openUrl(url)
  expect(openURL.mock.calls.map(([url]) => url)).toEqual(['https://shop.example/a?b=1', 'HTTP://shop.example'])
})

it('opens the payment apps, and no other', async () => {
  const links = ['weixin://wap/pay?prepayid=1', 'alipays://platformapi/startapp', 'https://pay.example/1']
  const opened = await Promise.all([...links, 'javascript://%0aalert(1)', 'intent://x', ''].map(link => openPayPage(link)))
  expect(opened).toEqual([true, true, true, false, false, false])
  expect(openURL.mock.calls.map(([url]) => url)).toEqual(links)
  expect(phone.toasts).toHaveLength(3)
})

it('says so when the payment app is missing', async () => {
  openURL.mockImplementationOnce((_, fail) => fail())
  expect(await openPayPage('weixin://wap/pay')).toBe(false)
  expect(phone.toasts).toEqual(['无法打开支付，请确认已安装对应的支付应用'])
})
