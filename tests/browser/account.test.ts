/*
 * Drives the app in a browser through what surrounds a login: entering, registering, binding a
 * phone number, changing the profile and the passwords, logging out and closing the account.
 * Fields are found by their prompts, and what the app keeps is read from both browser storages.
 * Many tests bend the server's answers with arm, and calling it with an empty list brings the
 * usual answers back. Accounts needed beside the demo user are registered over HTTP, without
 * passing through the pages.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { untilStill } from '../screen'
import { arm, logIn, openApp, test } from './app'
import { asked, button, confirmDialog, goBack, part } from './steps'

/** Fills the field that asks for something. */
async function fill(page: Page, fields: Record<string, string>) {
  // A prompt matches any part of a field's text, so '6-12位' is enough to find a password field. It
  // must fit just one visible field, because Playwright refuses to fill when a locator finds
  // several.
  for (const [prompt, text] of Object.entries(fields))
    await page.locator('uni-input:visible', { hasText: prompt }).locator('input').fill(text)
}

/**
 * Clicks 4 pixels in from the top left corner, not in the middle of the text, where Playwright
 * would click by default.
 */
const agree = (page: Page) => page.locator('text=我已阅读并同意').click({ position: { x: 4, y: 4 } })
/**
 * Both storages end up in one object, where sessionStorage wins if they share a key. The values
 * are strings already, so quotes of JSON inside them come out escaped.
 */
const stored = (page: Page) => page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))

async function enter(page: Page, username: string, password: string) {
  // An @ in the name decides which field is looked for. The matching tab has to be open already,
  // since nothing here switches to it.
  await fill(page, { [username.includes('@') ? '邮箱' : '手机号']: username, 密码: password })
  await button(page, '登录').click()
}

/** Everything that could give away what only its owner may know. */
function watchSecrets(page: Page) {
  // Collects from the moment of the call, so it has to be set up before the steps it should cover.
  // The returned function comes last: it adds what the storages hold by then. Of a request only
  // the address is kept, because a password may well travel in its body.
  const seen: string[] = []
  page.on('request', request => seen.push(request.url()))
  page.on('console', message => seen.push(message.text()))
  return async (secrets: string[]) => {
    const everywhere = `${seen.join('\n')}\n${await stored(page)}`
    for (const secret of secrets)
      expect(everywhere).not.toContain(secret)
  }
}

test('asks a guest to log in once, and leads them back to where they were', async ({ page }) => {
  await openApp(page, '/pages/tabbar/shoppingCart')
  // Two quick taps must still lead to a single login that ends at the cart.
  await page.locator('text=去登录').dblclick()
  await page.waitForURL('**/account/appLogin')
  await agree(page)
  await enter(page, '13800138000', 'demo123')
  await page.waitForURL('**/tabbar/shoppingCart')
  // Detached means gone from the DOM, not just out of sight.
  await page.waitForSelector('text=去登录', { state: 'detached' })
})

test('follows a link into the account after the login', async ({ page }) => {
  await openApp(page, '/pages/public/setting/index')
  await page.waitForURL('**/account/appLogin')
  await page.click('text=邮箱')
  await agree(page)
  await enter(page, 'xiaoman@example.com', 'demo123')
  await page.waitForURL('**/setting/index')
  await page.waitForSelector('text=小满')
})

test('says why a login did not work, and takes the next one', async ({ page }) => {
  await openApp(page, '/pages/public/account/appLogin')
  // The agreement isn't ticked yet, so it is asked for first. The fields stay filled, and the next
  // tap sends the wrong password.
  await enter(page, '13800138000', 'wrong')
  await page.waitForSelector('text=请先阅读并同意用户协议')
  await agree(page)
  await button(page, '登录').click()
  await page.waitForSelector('text=账号或密码不正确')

  // A dropped request must be blamed on the network, not on the password, which is right this
  // time.
  await arm(page, [{ path: 'customer/login', drop: true }])
  await enter(page, '13800138000', 'demo123')
  await page.waitForSelector('text=网络连接不太顺畅')
  await arm(page, [])

  // Number and password are still the right ones, so the area code alone makes this login fail. It
  // shows that the code chosen here is part of what is sent.
  await page.click('text=+86')
  await page.click('text=香港')
  await page.waitForSelector('text=+852')
  await button(page, '登录').click()
  await page.waitForSelector('text=账号或密码不正确')
  await page.click('text=+852')
  await page.locator('text=中国').first().click()

  // The delay keeps the first request open while the other taps arrive: two from the double click
  // and a third one. That third click is forced, because Playwright would otherwise wait for a
  // button that is busy or covered.
  await arm(page, [{ path: 'customer/login', delay: 3000 }])
  const logins: string[] = []
  page.on('request', request => request.url().includes('customer/login') && logins.push(request.url()))
  await button(page, '登录').dblclick()
  await button(page, '登录').click({ force: true })
  await page.waitForURL('**/tabbar/index')
  expect(logins).toHaveLength(1)
})

test('registers an invited shopper, who starts with nothing of anybody else', async ({ page }) => {
  const keptSecret = watchSecrets(page)
  await openApp(page, '/?salt=XM2026')
  await page.waitForURL('**/tabbar/index')
  await page.click('text=购物车')
  await page.click('text=去登录')
  // The pattern is anchored so that a longer text containing the same word isn't taken for the
  // link.
  await page.locator('uni-view', { hasText: /^注册$/ }).click()
  await page.waitForURL('**/account/register')

  await page.click('text=获取验证码')
  await page.waitForSelector('text=请输入您的手机号/邮箱')
  await fill(page, { 您的手机号: '13911112222' })
  await page.click('text=获取验证码')
  // Accepts 50 to 59 seconds, so a slow step doesn't let the countdown slip past the pattern.
  await page.waitForSelector('text=/^5\\d秒重新获取$/')
  // The salt of the opening link has travelled through home, cart and login into this field.
  expect(await page.locator('uni-input', { hasText: '邀请码' }).locator('input').inputValue()).toBe('XM2026')

  // The two passwords differ on purpose. The agreement is asked for first, and only then is the
  // difference reported.
  await fill(page, { '验证码': '123456', '6-12位': 'secret99', '请输入密码': 'secret98' })
  await button(page, '注册并登录').click()
  await page.waitForSelector('text=请先阅读并同意用户协议')
  await agree(page)
  await button(page, '注册并登录').click()
  await page.waitForSelector('text=两次密码不一致')
  await fill(page, { 请输入密码: 'secret99' })
  await button(page, '注册并登录').click()

  // Registration ends where the guest had asked for the login, in the cart, and that cart is
  // empty.
  await page.waitForURL('**/tabbar/shoppingCart')
  await page.waitForSelector('text=暂无商品')
  await expect.poll(() => stored(page)).toContain('13911112222')
  const everything = await stored(page)
  // The shopper is stored as JSON inside a string, hence the escaped quotes in the expected text.
  // The parent's number shows that the invitation was counted.
  expect(everything).toContain('"parentPhone\\":\\"13800138000')
  expect(everything).not.toContain('userSalt')
  await keptSecret(['secret99', '123456'])
})

test('a refused invite code of a link can be replaced', async ({ page }) => {
  await openApp(page, '/?salt=NOBODY')
  await page.waitForURL('**/tabbar/index')
  await openApp(page, '/pages/public/account/register')
  await fill(page, { '您的手机号': '13911112222', '验证码': '123456', '6-12位': 'secret99', '请输入密码': 'secret99' })
  await agree(page)
  await button(page, '注册并登录').click()
  await page.waitForSelector('text=邀请码无效')
  // Overwrites the refused code that came with the link; the other fields keep their values.
  await fill(page, { 邀请码: 'XM2026' })
  await button(page, '注册并登录').click()
  await page.waitForURL('**/tabbar/index')
  // If the refused code stayed in the storage, it could turn up again at a later registration.
  expect(await stored(page)).not.toContain('NOBODY')
})

test('ties a phone number to no account that a link names', async ({ page }) => {
  await openApp(page, '/pages/public/account/binding?id=outside-account')
  await fill(page, { 手机号: '13800138000', 验证码: '123456' })
  // The id in the link could be mistaken for an openid. Sending it along would tie the phone
  // number to an account chosen by whoever wrote the link.
  expect(await asked(page, 'bindPhone', () => button(page, '确定').click())).not.toHaveProperty('openid')
})

test('an invite code that no field shows outlives a mistyped SMS code, and goes when two tries in a row were refused', async ({ page }) => {
  // With an empty registerType the form shows no field for the invite code, which the count of 0
  // below confirms. The shopper can't correct the code here, so the app has to drop it by itself.
  await arm(page, [{ path: 'basics/customer', answer: { code: 200, data: { registerType: '' } } }])
  await openApp(page, '/?salt=NOBODY')
  await page.waitForURL('**/tabbar/index')
  await openApp(page, '/pages/public/account/binding')
  const bind = () => asked(page, 'bindPhone', () => button(page, '确定').click())
  await fill(page, { 手机号: '13911112222', 验证码: '000000' })
  expect(await page.locator('uni-input:visible', { hasText: '邀请码' }).count()).toBe(0)
  await bind()
  await page.waitForSelector('text=验证码不正确')

  // A reload empties the memory of the page, so the code that is sent next must come from the
  // storage.
  await page.reload()
  await fill(page, { 手机号: '13911112222', 验证码: '123456' })
  // A mistyped SMS code doesn't count against the invite code. It is sent and refused twice, and
  // the third request goes out without it.
  for (const _ of ['first', 'second']) {
    expect(await bind()).toHaveProperty('salt', 'NOBODY')
    await page.waitForSelector('text=邀请码无效')
    // The toast has to be gone before the next round, or its old text would satisfy the wait at
    // once.
    await page.locator('uni-toast').waitFor({ state: 'hidden' })
  }
  expect(await bind()).not.toHaveProperty('salt')
  await expect.poll(() => stored(page)).toContain('13911112222')
  expect(await stored(page)).not.toContain('NOBODY')
})

test('after an expired login a page waits for its user, and another one starts anew', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/tabbar/user')
  await page.click('.i-mingcute-settings-3-line')
  await page.waitForSelector('text=13800138000')
  // Changing the gender is only a way to make the page talk to the server, which then answers 401.
  // The usual answers come back as soon as the login page is open, so that the next login can
  // work.
  const expire = async () => {
    await arm(page, [{ path: 'customer/api/info', answer: { code: 401 } }])
    await page.click('text=性别')
    await page.locator('text=女').last().click()
    await page.waitForURL('**/account/appLogin')
    await arm(page, [])
  }
  await expire()
  await goBack(page)
  await part(page, 'login-needed').waitFor()
  // The number may still be in the DOM of a hidden page, so only visible matches count.
  expect(await page.locator('text=13800138000 >> visible=true').count()).toBe(0)

  await page.click('text=去登录')
  await agree(page)
  await arm(page, [{ path: 'customer/api/info', drop: true }])
  await enter(page, '13800138000', 'demo123')
  await page.waitForSelector('text=网络连接不太顺畅') // whose page that is can't be told yet
  await arm(page, [])
  await button(page, '登录').click()
  await page.waitForURL('**/setting/index')
  await page.waitForSelector('text=13800138000')

  await expire()
  // Creates the second user over HTTP, which leaves the app waiting on its login page as it was.
  await page.request.post('/customer/api/register', { form: { userName: '13911112222', password: 'secret99', validCode: '123456' } })
  await agree(page)
  await enter(page, '13911112222', 'secret99')
  await page.waitForURL('**/tabbar/index')
  // One page in the stack means that the settings page of the former user no longer waits
  // underneath.
  await expect.poll(() => page.evaluate(() => (window as any).demoApp.pages().length)).toBe(1)
})

test('whoever registers over another\'s login finds nothing of theirs', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/classify/search/index')
  await page.locator('uni-page-body input').fill('耳机')
  await page.keyboard.press('Enter')
  await page.waitForURL('**/searchResult**')
  // The first login is still stored here: the app starts at its root and is sent on to the
  // registration by the url parameter.
  await openApp(page, `/?url=${encodeURIComponent('/pages/public/account/register')}`)
  await fill(page, { '您的手机号': '13911112222', '验证码': '123456', '6-12位': 'secret99', '请输入密码': 'secret99' })
  await agree(page)
  await button(page, '注册并登录').click()
  await page.waitForURL('**/tabbar/index')
  await expect.poll(() => stored(page)).toContain('13911112222')
  // The search term and the first user's number would each be a trace of the earlier login.
  expect(await stored(page)).not.toMatch(/耳机|13800138000/)
})

test('what a guest chose after a logout outlives the login to another account', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/public/setting/index')
  await page.waitForSelector('text=小满')
  await arm(page, [{ path: 'customer/logout', answer: { code: 401 } }]) // the server has ended this login already
  await page.click('text=退出登录')
  await confirmDialog(page)
  await page.waitForURL('**/tabbar/index')
  await page.request.post('/customer/api/register', { form: { userName: '13911112222', password: 'secret99', validCode: '123456' } })
  // Navigates inside the running app, so the guest chooses in the same run in which the logout
  // happened. Only then does the test show that the login clears the former user's things and not
  // the guest's.
  await page.evaluate(() => (window as any).demoApp.navigateTo({ url: '/pages/classify/goods/info/index?id=5001' }))
  await part(page, 'buy').click()
  for (const value of ['雾蓝', 'L'])
    await page.locator('.spec-value').getByText(value, { exact: true }).click()
  await part(page, 'confirm').click()
  await page.waitForURL('**/account/appLogin')
  await agree(page)
  await enter(page, '13911112222', 'secret99')
  await page.waitForURL('**/goods/info/index?id=5001')
  await page.waitForSelector('.is-chosen:has-text("雾蓝")')
})

test('a list that the login was missing for loads once the user is back', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/tabbar/user')
  await page.waitForSelector('text=小满')
  // Only the first request gets the 401. The list that is asked for after the login receives the
  // usual answer.
  await arm(page, [{ path: 'footprint/list', answer: { code: 401 }, times: 1 }])
  await page.evaluate(() => (window as any).demoApp.navigateTo({ url: '/pages/user/footmark' }))
  await page.waitForURL('**/account/appLogin')
  await agree(page)
  await enter(page, '13800138000', 'demo123')
  await page.waitForURL('**/user/footmark')
  await part(page, 'day').first().waitFor()
})

test('binds the phone number of a shopper who came with an e-mail address', async ({ page }) => {
  await page.request.post('/customer/api/register', { form: { userName: 'new@example.com', password: 'secret99', validCode: '123456' } })
  await openApp(page, '/pages/public/setting/index')
  await page.waitForURL('**/account/appLogin')
  await page.click('text=邮箱')
  await agree(page)
  await enter(page, 'new@example.com', 'secret99')
  await page.waitForURL('**/setting/index')
  await page.click('text=手机号')
  await fill(page, { 手机号: '13800138000', 验证码: '123456' })
  await button(page, '保存').click()
  // This number already belongs to the demo user. The SMS code stays in its field, so only the
  // number is replaced for the second try.
  await page.waitForSelector('text=该手机号已被注册')
  await fill(page, { 手机号: '13911112222' })
  await button(page, '保存').click()
  await page.waitForSelector('text=13911112222')
})

test('goes on with the pay password once a phone number is bound', async ({ page }) => {
  // The response of the registration is passed over, and data comes from the login that follows
  // it.
  const { data } = await (await page.request.post('/customer/api/register', { form: { userName: 'new@example.com', password: 'secret99', validCode: '123456' } })
    .then(() => page.request.post('/auth/api/customer/login', { form: { username: 'new@example.com', password: 'secret99' } }))).json()
  // An init script runs before the scripts of the page, so the app finds the token at its very
  // start. It runs again on each later load.
  await page.addInitScript(token => localStorage.setItem('token', token), data.access_token)
  await openApp(page, '/pages/public/setting/pay-pwd')
  await confirmDialog(page)
  await page.waitForURL('**/account/binding')
  // The blanks are part of the test: ' 139 1111 2222' has to come out as 13911112222, the value
  // that the next page shows.
  await fill(page, { 手机号: ' 139 1111 2222', 验证码: '123456 ' })
  await button(page, '确定').click()
  await page.waitForURL('**/setting/pay-pwd')
  await expect.poll(() => page.locator('uni-page-body input').first().inputValue()).toBe('13911112222')
})

test('lets a guest in by their phone number', async ({ page }) => {
  await openApp(page, '/pages/public/account/binding')
  await fill(page, { 手机号: '13800138000' })
  await button(page, '确定').click()
  // Searched inside the toast, because the prompt of the field could contain the same words.
  await page.waitForSelector('uni-toast >> text=请输入验证码')
  await fill(page, { 验证码: '123456' })
  await button(page, '确定').click()
  await page.waitForURL('**/tabbar/index')
  await expect.poll(() => stored(page)).toContain('小满')
})

test('leads home from the login page that the one-tap login offers', async ({ page }) => {
  await openApp(page, '/pages/public/account/supperAppLogin')
  await button(page, '账号密码登录').click()
  await page.waitForURL('**/account/appLogin')
  await agree(page)
  await enter(page, '13800138000', 'demo123')
  await page.waitForURL('**/tabbar/index')
})

test('recovers a forgotten password', async ({ page }) => {
  const keptSecret = watchSecrets(page)
  await openApp(page, '/pages/public/account/appLogin')
  await page.click('text=忘记密码？')
  await fill(page, { '手机号/邮箱': '13800138000', '验证码': '000000', '6-12位': 'brandnew1', '确认登录密码': 'brandnew1' })
  await button(page, '确认').click()
  await page.waitForSelector('text=验证码不正确')
  await fill(page, { 验证码: '123456' })
  await button(page, '确认').click()
  await page.waitForURL('**/account/appLogin')

  // The old password has to fail first; otherwise the login with the new one would not prove that
  // it was replaced.
  await agree(page)
  await enter(page, '13800138000', 'demo123')
  await page.waitForSelector('text=账号或密码不正确')
  await enter(page, '13800138000', 'brandnew1')
  await page.waitForURL('**/tabbar/index')
  await keptSecret(['brandnew1', 'demo123'])
})

test('a message that follows another stays long enough to be read', async ({ page }) => {
  // Installed before the page loads, so that the timers of the app run on this clock.
  await page.clock.install()
  await openApp(page, '/pages/public/account/appLogin')
  await page.waitForSelector('text=我已阅读并同意')
  // Jumps an hour ahead and stops the time there. From now on only runFor moves it.
  await page.clock.pauseAt(Date.now() + 3_600_000)
  for (const message of ['请先阅读并同意', '请输入您的手机号']) {
    await button(page, '登录').click()
    // The second message starts 2.5 seconds after the first. If a message lasted 3 seconds and the
    // first one's timer were left running, it would hide the second after half a second.
    await page.clock.runFor(2500)
    await untilStill(page)
    expect(await page.locator('uni-toast', { hasText: message }).isVisible()).toBe(true)
    // Once the agreement is ticked, the next tap complains about the missing phone number instead.
    await agree(page)
  }
})

test('changes the profile of a shopper', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/public/setting/index')
  await page.click('text=性别')
  await page.click('text=女')
  // Of the nested views that contain the label, the last one in document order is the innermost.
  // Its parent holds the label together with the value.
  const row = (label: string) => page.locator('uni-page-body uni-view', { hasText: label }).last().locator('..')
  await expect.poll(() => row('性别').textContent()).toContain('女')

  await page.click('text=昵称')
  const changes: string[] = []
  page.on('request', request => request.url().includes('edit/info') && changes.push(request.postData()!))
  // A name of blanks must send nothing, which is why changes holds a single entry in the end.
  await fill(page, { 请输入: '   ' })
  await button(page, '保存').click()
  await fill(page, { 请输入: ' A&B=50% ' })
  await button(page, '保存').click()
  await page.waitForSelector('text=A&B=50%')
  // The name is trimmed and encoded as A%26B%3D50%25. Unencoded, the & would end the field and
  // start another one.
  expect(changes).toEqual([`nickname=${encodeURIComponent('A&B=50%')}`])

  await arm(page, [{ path: 'file/upload', drop: true }])
  const picture = { name: 'me.png', mimeType: 'image/png', buffer: await page.screenshot() }
  const choose = async () => {
    // The wait begins before the click, since a chooser that opens earlier would be missed.
    const chooser = page.waitForEvent('filechooser')
    await page.click('text=头像')
    await (await chooser).setFiles(picture)
  }
  await choose()
  await page.waitForSelector('text=网络连接不太顺畅')
  await arm(page, [])
  await choose()
  await page.waitForSelector('uni-image img[src*="uploads"]', { state: 'attached' })
})

test('sets passwords that count from then on', async ({ page }) => {
  const keptSecret = watchSecrets(page)
  await logIn(page)
  await openApp(page, '/pages/public/setting/index')
  // Each row holds a menu entry, a prompt, a password to be refused and one to be taken. 12345 is
  // one digit short, and abcdefg is long enough but has no digit.
  for (const [entry, prompt, bad, good] of [['修改支付密码', '6位纯数字', '12345', '908172'], ['修改登录密码', '6-12位', 'abcdefg', 'changed77']]) {
    await page.click(`text=${entry}`)
    await fill(page, { 验证码: '123456', [prompt]: bad, 重新输入: bad })
    await button(page, '确认').click()
    await page.waitForSelector('text=密码不规范')
    await fill(page, { [prompt]: good, 重新输入: good })
    await button(page, '确认').click()
    await page.waitForURL('**/setting/index')
  }
  // Asks the server itself, as the page is still logged in and would not notice a password that
  // was never changed.
  const answer = await page.request.post('/auth/api/customer/login', { form: { username: '13800138000', password: 'changed77' } })
  expect((await answer.json()).code).toBe(200)
  await keptSecret(['908172', 'changed77'])
})

test('speaks another language at once, everywhere', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/tabbar/classify')
  await page.click('.tabbar >> text=个人中心')
  await page.waitForSelector('text=购物车')
  await page.click('.i-mingcute-settings-3-line')
  await page.click('text=系统语言设置')
  // The wait is set up before the language is tapped. It expects the categories to be fetched
  // again in English although the settings page is on top.
  const categories = page.waitForRequest(request => request.url().includes('category') && request.headers().lang === 'en_US')
  await page.click('text=English')
  await page.waitForSelector('text=Log Out')
  await categories
  expect(await page.title()).toBe('Settings')
  await page.click('text=Date of Birth')
  await page.waitForSelector('uni-button:visible >> text=Confirm')
  await goBack(page)
  await page.waitForSelector('text=Cart')
  await page.reload()
  await page.waitForSelector('text=Cart')
})

test('leaves nothing of a shopper behind when they log out', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/classify/search/index')
  await page.locator('uni-page-body input').fill('耳机')
  await page.keyboard.press('Enter')
  await page.waitForURL('**/searchResult**')
  await openApp(page, '/pages/public/setting/index')
  await page.waitForSelector('text=小满')

  // A logout that the server refuses must leave the shopper logged in, with their data still
  // stored.
  await arm(page, [{ path: 'customer/logout', answer: { code: 500, msg: '请稍后再试' } }])
  const leave = async () => {
    await page.click('text=退出登录')
    await page.click('.uni-modal__btn_primary')
  }
  await leave()
  await page.waitForSelector('text=请稍后再试')
  expect(await stored(page)).toContain('13800138000')
  await arm(page, [])
  await leave()
  await page.waitForURL('**/tabbar/index')

  // Keys with an empty value are no trace of anybody, so they are skipped. The last of the four
  // forms is an empty list wrapped together with its type.
  const left = await page.evaluate(() => Object.keys(localStorage).filter(key => !['', '""', '[]', '{"type":"object","data":[]}'].includes(localStorage[key])))
  // These keys belong to the device and may outlive a shopper. A new key that does the same has to
  // be added here, or the test fails.
  const ofThePhone = ['__DC_STAT_UUID', 'tenant', 'locale', 'app_skin', 'app_global_variable', 'splashSetting', 'IMConfig']
  expect(left.filter(key => !ofThePhone.includes(key))).toEqual([])
  const asked = page.waitForRequest(request => request.resourceType() === 'xhr' && request.url().includes('/api/'))
  await page.click('text=分类')
  // A token that lived on in memory would show up in this header even with nothing left in the
  // storage.
  expect((await asked).headers().authorization).toBeUndefined()
  await page.click('text=购物车')
  await page.waitForSelector('text=去登录')
})

test('closes an account for good', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/public/setting/index')
  await page.click('text=注销账户')
  await page.click('.uni-modal__btn_primary')
  await page.waitForURL('**/account/register')
  expect(await stored(page)).not.toContain('13800138000')
  // Going back from the registration must lead home, not to a page of the closed account.
  await page.locator('.uni-page-head-btn:visible').first().click()
  await page.waitForURL('**/tabbar/index')
  const answer = await page.request.post('/auth/api/customer/login', { form: { username: '13800138000', password: 'demo123' } })
  // The server gives the same answer as for a wrong password, though this one was right before.
  expect((await answer.json()).msg).toBe('账号或密码不正确')
})
