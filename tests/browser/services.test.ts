import type { Service } from '../../demo/decoration/services'
import { expect } from 'vitest'
import { pageOf } from '../../demo/decoration/links'
import { services } from '../../demo/registry'
import { logIn, openApp, test } from './app'
import { button, goBack, part, text } from './steps'

/** A store's payment code names a page whose only work is to lead on. */
const leadsOn: Record<string, string> = { '/pages/nearby/pay': '/pages/systemPay/nearby/pay' }

/** What shows that a page is there, where no text does. The editor comes later than its page. */
const contents: Record<string, string> = {
  'pages/tools/brandAggregation/nearbyStore': 'iframe',
  'pages/tools/brandAggregation/map': 'img[src*=markerDefault]',
  'pages/user/discuss/add': '.ql-editor',
}

function routeOf({ link }: Service) {
  const [path] = pageOf(link)!.split('?')
  return (leadsOn[path] ?? path).slice(1)
}

test('taps lead from the home page to every service', { timeout: 240_000 }, async ({ page }) => {
  const stack = () => page.evaluate((): string[] => (window as any).demoApp.pages().map(({ route }: { route: string }) => route))
  const base = ['pages/tabbar/index', 'pages/preview/index']
  await logIn(page)
  await openApp(page, '/pages/tabbar/index')
  await text(page, '全部服务').click()

  for (const service of services) {
    const route = routeOf(service)
    await page.getByText(service.text, { exact: true }).click()
    await expect.poll(stack, { timeout: 20_000, message: service.text }).toEqual([...base, route])
    await page.locator(contents[route] ?? `uni-page[data-page="${route}"] uni-page-body :text-matches("[^ ]"):visible`).first().waitFor()
    // This page draws its poster unseen, and the runtime's canvas throws when it goes while a picture is still loading
    if (route === 'pages/invite/index') {
      await button(page, '分享邀请好友').click()
      await part(page, 'poster').waitFor()
      await goBack(page)
      await expect.poll(stack, { timeout: 20_000 }).toEqual([...base, route])
    }
    await goBack(page)
    await expect.poll(stack, { timeout: 20_000, message: `back from ${service.text}` }).toEqual(base)
  }
})
