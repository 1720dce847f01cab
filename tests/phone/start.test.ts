/*
 * Checks how the app starts, moves between pages, recovers from a failing server, and draws what
 * it receives. Faults and storage given to `start` are in place before the app launches;
 * `phone.arm` changes the faults while it runs. Requests and navigation go on after a call has
 * returned, so the tests wait for a route, an element or a polled value before they rely on it.
 */
import type { Locator } from 'playwright-core'
import type { startPhone } from './phone'
import { expect } from 'vitest'
import { storeById } from '../../demo/catalogue/stores'
import { test } from './phone'
import { isIPhone } from './system'

test('opens with the home tab, and switches tabs by the native bar', async ({ start }) => {
  const phone = await start()
  const home = await phone.screen('pages/tabbar/index')
  await home.click('text=购物车')
  const cart = await phone.screen('pages/tabbar/shoppingCart')
  await cart.click('text=首页')
  // The same Playwright page has to come back, which shows that the tab was kept and not opened a
  // second time.
  expect(await phone.screen('pages/tabbar/index')).toBe(home)
})

test('opens one page for two quick taps', async ({ start }) => {
  const phone = await start()
  const home = await phone.screen('pages/tabbar/index')
  await home.locator('.goods-item').first().dblclick()
  await phone.screen('pages/classify/goods/info/index')
  // One step back must be enough: a second copy of the goods page would still cover the home tab.
  phone.back()
  expect(await phone.screen('pages/tabbar/index')).toBe(home)
})

/** The phone's own button closes the sheet of the goods on screen, and leaves them there. */
async function closeSheetByBack(phone: Awaited<ReturnType<typeof startPhone>>) {
  const goods = await phone.screen('pages/classify/goods/info/index')
  await goods.click('text=加入购物车')
  // Limited to visible buttons, so that one in a sheet that is not showing does not count.
  const close = goods.locator('[data-test="close"]:visible')
  await close.waitFor()
  phone.back()
  await close.waitFor({ state: 'hidden' })
  // Asked without a route, `screen` gives whatever is on top, so this fails if the button has also
  // left the page.
  expect(await phone.screen()).toBe(goods)
}

test('closes a sheet by the phone\'s own button before it leaves the page', async ({ start }) => {
  const phone = await start()
  await phone.screen('pages/tabbar/index')
  phone.run('uni.navigateTo({ url: "/pages/classify/goods/info/index?id=4001" })')
  await closeSheetByBack(phone)
  phone.back()
  await phone.screen('pages/tabbar/index')
})

test('waits on the splash page for a shop that does not respond, and opens on a second try', async ({ start }) => {
  // The fault is spent after one request, so the attempt that the tap starts gets through.
  const phone = await start({ faults: [{ path: 'config/init', drop: true, times: 1 }] })
  const splash = await phone.screen('pages/splash')
  await splash.click('text=再试一次')
  await phone.screen('pages/tabbar/index')
})

test('opens by itself once the network is back, and knows the shop\'s currency and the user\'s cart', async ({ start }) => {
  const phone = await start({ loggedIn: true, faults: [{ path: 'api/', drop: true }] })
  const splash = await phone.screen('pages/splash')
  await splash.waitForSelector('text=再试一次')
  // The faults are lifted before the network's return is announced, or the app's new attempt would
  // fail too.
  await phone.arm([])
  phone.reconnect()
  const home = await phone.screen('pages/tabbar/index')
  await home.waitForSelector('text=￥')
  await home.click('text=分类')
  const categories = await phone.screen('pages/tabbar/classify')
  // A digit from 1 to 9 is required, so a cart that shows 0 does not pass.
  await categories.locator('[data-test="cart"]', { hasText: /[1-9]/ }).waitFor()
})

test('finds the shop again when its user comes back, once it is no longer closed', async ({ start }) => {
  const phone = await start({ faults: [{ path: 'api/', answer: { code: 503 } }] })
  const closed = await phone.screen('pages/404')
  // The first return happens while the shop is still closed, and must leave the user on the same
  // page.
  phone.visitAnotherApp()
  // Lets the app's new attempt finish; otherwise the check below could pass before an answer has
  // come.
  await expect.poll(() => phone.openRequests.size).toBe(0)
  expect(await phone.screen()).toBe(closed)
  await phone.arm([])
  phone.visitAnotherApp()
  const home = await phone.screen('pages/tabbar/index')
  await home.waitForSelector('text=限时秒杀')
})

test('keeps the login when the app is started again', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  // The first run must have stored the user before the entry is deleted, or a late write could put
  // it back and pass for the restart's work.
  await expect.poll(() => phone.storage.get('userInfo')).toContain('13800138000')
  // With the entry gone, it can only reappear if the restarted app obtains the user again.
  phone.storage.delete('userInfo')
  await phone.restart()
  await expect.poll(() => phone.storage.get('userInfo')).toContain('13800138000')
})

test('gives a site from a link no bridge to the app, the host on screen as the title, and its visitor a way home', async ({ start }) => {
  const phone = await start()
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.reLaunch({ url: '/pages/web?url=${encodeURIComponent('https://site.example/a')}' })`)
  const web = await phone.screen('pages/web')
  await expect.poll(() => web.evaluate('window.embeddedSite')).toMatchObject({ url: 'https://site.example/a', style: { plusrequire: 'none', disablePlus: true } })
  const bar = 'getCurrentPages().slice(-1)[0].$getAppWebview().getStyle().titleNView'
  expect(phone.run(`${bar}.titleText`)).toBe('site.example')
  // `var` makes `frame` a global of the script layer, so later `run` calls find it. It keeps the
  // listener it is given as `tell`, whatever the event's name.
  phone.run(`var frame = { getURL: () => 'https://elsewhere.example/', addEventListener: (name, tell) => void (frame.tell = tell) }`)
  phone.run('getCurrentPages().slice(-1)[0].$getAppWebview().children = () => [frame]')
  // The app attaches its listener in its own time; calling `tell` sooner would throw.
  await expect.poll(() => phone.run('typeof frame.tell')).toBe('function')
  phone.run('frame.tell()')
  // `getURL` now names another host than the link did, so the title has to follow the frame and
  // not the address first opened.
  await expect.poll(() => phone.run(`${bar}.titleText`)).toBe('elsewhere.example')
  // The button is part of the webview's style and not of the page, so it is pressed by calling its
  // handler.
  phone.run(`${bar}.buttons[0].onclick({})`)
  await phone.screen('pages/tabbar/index')
})

test('leads home from a page that a shared link has opened alone', async ({ start }) => {
  const phone = await start()
  const home = 'pages/tabbar/index'
  await phone.screen(home)
  // Encoding keeps the target's own query inside `url`: `?id=1` travels as `%3Fid%3D1`.
  const follow = (page: string) => phone.run(`uni.reLaunch({ url: '/pages/splash?url=${encodeURIComponent(page)}' })`)
  const hasArrow = () => phone.run('getCurrentPages().slice(-1)[0].$getAppWebview().getStyle().titleNView.autoBackButton')

  follow('/pages/store/index?id=1')
  await phone.screen('pages/store/index')
  // `reLaunch` leaves no page beneath this one, yet the arrow must be there, and going back must
  // lead to the home tab.
  expect(hasArrow()).toBe(true)
  phone.back()
  await phone.screen(home)
  expect(hasArrow()).toBe(false)

  follow('/pages/classify/goods/info/index?id=4001')
  await closeSheetByBack(phone)
  phone.back()
  await phone.screen(home)
})

test('leaves a store that does not exist', async ({ start }) => {
  const phone = await start({ storage: { storeId: '999' } })
  await (await phone.screen('pages/tabbar/index')).click('text=去商城首页')
  // The page is fetched anew in each round, since leaving the store may put another view on top.
  await expect.poll(async () => (await phone.screen('pages/tabbar/index')).getByText('￥').count()).toBeGreaterThan(0)
  expect(phone.storage.has('storeId')).toBe(false)
})

test('draws foreign HTML without its handlers, in the editor\'s styles', async ({ start }) => {
  // The text holds a bare `<` before a number, which must stay readable, and `<<x>img`, which
  // would turn into a new `<img` tag if just `<x>` were cut out.
  const content = '<p class="ql-align-center fixed" style="position:fixed">价格 <100 元</p><<x>img src=x onerror=alert(1)><img src=x onerror=alert(1)>'
  const phone = await start({ faults: [{ path: 'article/detail', answer: { code: 200, data: { title: '标题', content } } }] })
  await phone.screen('pages/tabbar/index')
  phone.run('uni.navigateTo({ url: "/pages/information/info?id=1" })')
  const article = await phone.screen('pages/information/info')
  // Centred text shows that the editor's class works, and `static` that neither the class `fixed`
  // nor the inline style has any effect.
  const style = await article.getByText('价格 <100 元').evaluate(element => [getComputedStyle(element).textAlign, getComputedStyle(element).position])
  expect(style).toEqual(['center', 'static'])
  expect(await article.locator('[onerror]').count()).toBe(0)
})

test('lets a block that is made late set the title of its page', async ({ start }) => {
  // The home page's layout fails at first, so its blocks are made only after the retry.
  const phone = await start({ storage: { storeId: '1' }, faults: [{ path: 'page/home', drop: true }] })
  const home = await phone.screen('pages/tabbar/index')
  await home.waitForSelector('text=再试一次')
  await phone.arm([{ path: 'page/home', answer: { code: 200, data: { pageId: 1, pageName: '页面', pageLayout: '[{"componentsName":"shopSignboard"}]' } } }])
  // The interceptor has to be in place before the tap, or it could miss the title being set.
  phone.run('var titles = []; uni.addInterceptor("setNavigationBarTitle", { invoke: ({ title }) => void titles.push(title) })')
  await home.click('text=再试一次')
  await expect.poll(() => phone.run('titles.join()')).toContain(storeById('1')!.name)
})

test('fades in only the pictures that arrive in sight', async ({ start }) => {
  const phone = await start()
  const home = await phone.screen('pages/tabbar/index')
  const fadeOf = (picture: Locator) => picture.evaluate(img => getComputedStyle(img).transitionDuration)
  expect(await fadeOf(home.locator('.goods-item [data-loaded] > img').first())).toBe('0s') // below the screen

  phone.run('uni.navigateTo({ url: "/pages/classify/goods/info/index?id=4001" })')
  const goods = await phone.screen('pages/classify/goods/info/index')
  expect(await fadeOf(goods.locator('uni-swiper [data-loaded] > img').first())).toBe('0.3s')
})

test('shows a picture once it has come, and shows a stand-in for one that does not', async ({ start, skip }) => {
  skip(isIPhone, 'this WebKit blocks no requests of views that are yet to open')
  const phone = await start()
  const home = await phone.screen('pages/tabbar/index')
  // `checkOpacity` makes a fully transparent picture count as invisible, so a picture still
  // waiting to be shown does not pass.
  await home.waitForFunction(() => [...document.querySelectorAll('.layout-blocks img.load-image-picture')].some(picture => picture.checkVisibility({ checkOpacity: true })))

  // Set on the browser context and before the navigation, so that it also covers the view that is
  // about to open.
  await home.context().route('**/demo/pictures/**', route => route.abort())
  phone.run('uni.navigateTo({ url: "/pages/classify/goods/info/index?id=4001" })')
  const goods = await phone.screen('pages/classify/goods/info/index')
  await goods.locator('uni-swiper .load-image-error').first().waitFor()
})
