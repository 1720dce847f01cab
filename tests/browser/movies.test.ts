import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { faultOn, readBooks } from '../money-faults'
import routes from '../routes/tickets'
import { untilStill } from '../screen'
import { arm, hold, logIn, openApp, test } from './app'
import { goBack, part } from './steps'

const text = (page: Page, text: string) => page.getByText(text, { exact: true }).locator('visible=true').first()
const seats = (page: Page, kind = '') => page.locator(`[data-test=hall] .seat${kind}`)

async function openAt(page: Page, route: keyof typeof routes) {
  await logIn(page)
  await openApp(page, `/${route}?${routes[route]}`)
}

function bodiesSentTo(page: Page, path: string) {
  const bodies: string[] = []
  page.on('request', request => request.url().includes(path) && bodies.push(request.postData()!))
  return bodies
}

async function payFromBalance(page: Page) {
  await part(page, 'submit').click()
  await text(page, '已读并支付').click()
  await part(page, 'password').waitFor()
  await page.keyboard.type('123456')
}

test('from the films to a paid ticket, whose seats are sold then', async ({ page }) => {
  const purchases = bodiesSentTo(page, 'buyFilm')
  await openAt(page, 'pages/tools/movie/list')
  await part(page, 'film').first().waitFor()
  await part(page, 'film').filter({ hasText: '小狐狸的邮局' }).getByText('购票').click()
  await page.getByText(/^后天/).click()
  await part(page, 'cinema').first().click()
  await part(page, 'film-name').getByText('小狐狸的邮局').waitFor()
  await part(page, 'show').filter({ hasText: '情侣厅' }).first().getByText('购票').click()

  await part(page, 'confirm').click()
  await text(page, '请选择座位').waitFor()
  await seats(page).first().waitFor()
  const soldBefore = await seats(page, '-LK').count()
  await seats(page, '-N.seat-half-1 + .seat-N.seat-half-2').first().click()
  await expect.poll(() => part(page, 'chosen').count()).toBe(2)
  expect(await page.getByRole('button', { name: /^\d+排\d+座 情侣座 已选择$/ }).count()).toBe(2) // what a screen reader says
  await text(page, '展开场次').click()
  await part(page, 'confirm').click()

  await part(page, 'submit').click()
  await text(page, '请输入联系手机号码').waitFor()
  await page.locator('[data-test=phone] input').fill('13800138000')
  await text(page, '极速购票').click()
  await part(page, 'pay-SYS').click()
  expect(await part(page, 'pay-CASH').count()).toBe(0) // its buyer would find no order to pay
  const amount = Number((await part(page, 'to-pay').textContent())!.slice(1))
  await payFromBalance(page)
  await page.getByText('恭喜您支付成功').waitFor()
  expect(await page.locator('uni-page-body uni-button:visible').allInnerTexts()).toEqual(['返回首页']) // no list shows a ticket
  expect((await readBooks(page)).paid).toEqual([amount])
  expect(purchases.map(body => JSON.parse(JSON.parse(body).filmOrderRequest))).toMatchObject([{ acceptChangeseat: 1, model: '2', phoneNo: '13800138000' }])

  await goBack(page)
  await expect.poll(() => seats(page, '-LK').count()).toBe(soldBefore + 2)
  expect(await part(page, 'chosen').count()).toBe(0)
})

test('a seat that somebody else has bought meanwhile is sold on the plan, too', async ({ page }) => {
  await openAt(page, 'pages/tools/movie/pickSeat')
  await seats(page, '-N').first().click()
  const pricing = page.waitForRequest(/pay\/previewOrder/)
  await part(page, 'confirm').click()
  const { showId, buySeats } = (await pricing).postDataJSON()
  await part(page, 'to-pay').waitFor()
  await goBack(page)
  await expect.poll(() => part(page, 'chosen').count()).toBe(1)

  const soldBefore = await seats(page, '-LK').count()
  const authorization = await page.evaluate(() => localStorage.getItem('token')!)
  const order = JSON.stringify({ showId, buySeats, phoneNo: '1' })
  const bought = await page.request.post('/customer/api/film/pay/create/buyFilm', { headers: { authorization }, data: { payId: 1, payword: '123456', filmOrderRequest: order } })
  expect(await bought.json()).toMatchObject({ code: 200 })
  await part(page, 'confirm').click()
  await page.getByText('已售出，请重新选座').locator('visible=true').first().waitFor()
  await goBack(page)
  await expect.poll(() => seats(page, '-LK').count()).toBe(soldBefore + 1)
  expect(await part(page, 'chosen').count()).toBe(0)
})

test('a link straight to a film finds the city by itself', async ({ page }) => {
  await arm(page, [{ path: 'film/city', answer: { code: 500, msg: '定位服务繁忙' }, times: 1 }])
  await openAt(page, 'pages/tools/movie/movieTheaters')
  await text(page, '再试一次').click()
  await part(page, 'cinema').first().waitFor()
})

test('finding the city, regions, another city and the search: each change asks once', async ({ page }) => {
  const asked = bodiesSentTo(page, 'cinema/list')
  await arm(page, [{ path: 'film/city', answer: { code: 500, msg: '定位服务繁忙' }, times: 1 }])
  await openAt(page, 'pages/tools/movie/list')
  await page.locator('uni-page-body').getByText('定位服务繁忙').click() // tries again
  await part(page, 'film').first().waitFor()
  await text(page, '影院').click()
  await expect.poll(() => part(page, 'cinema').count()).toBe(24)
  await part(page, 'region').click()
  await text(page, '岳麓区(4)').waitFor()
  await untilStill(page)
  await text(page, '确认').click()
  await expect.poll(() => part(page, 'cinema').count()).toBe(4)

  await text(page, '即将上映').click()
  await expect.poll(() => part(page, 'film').count()).toBe(20)
  await part(page, 'film').last().scrollIntoViewIfNeeded()
  await expect.poll(() => part(page, 'film').count()).toBe(22)
  await text(page, '影院').click()
  await expect.poll(() => part(page, 'cinema').count()).toBe(4)

  await part(page, 'city').click()
  await part(page, 'city-row').first().waitFor()
  await page.locator('[data-test=keyword]:visible input').fill('杭')
  await expect.poll(() => part(page, 'city-row').allInnerTexts()).toEqual(['杭州'])
  await part(page, 'city-row').click()
  await expect.poll(() => part(page, 'cinema').count()).toBe(12)
  expect(asked.map(body => new URLSearchParams(body).get('regionName'))).toEqual([null, '岳麓区', '岳麓区', null])

  await text(page, '输入影院/影片名称搜索').click()
  await page.locator('[data-test=keyword]:visible input').fill('星')
  await part(page, 'search').click()
  await text(page, '星海归途').waitFor()
  await part(page, 'type').click()
  await text(page, '搜影院').click()
  await text(page, '暂无记录').waitFor() // the region of the former city has come back
  await part(page, 'all-regions').click()
  await expect.poll(() => part(page, 'cinema').count()).toBe(3)
  await part(page, 'clear-keyword').click()
  await expect.poll(() => part(page, 'history').allInnerTexts()).toEqual(['星'])
})

test('the seat map follows fingers, mouse and wheel within its bounds, and goes with its show', async ({ page }) => {
  await openAt(page, 'pages/tools/movie/pickSeat')
  await seats(page, '-N').first().click() // a mouse reaches the smallest seat
  await part(page, 'chosen').waitFor()
  await text(page, '展开场次').click()
  const answer = await hold(page, /schedule\/detail/)
  await part(page, 'other-show').nth(2).click()
  await expect.poll(() => seats(page).count()).toBe(0)
  expect(await part(page, 'chosen').count()).toBe(0)
  await answer()
  await expect.poll(() => seats(page, ':not(.seat-HIDDEN)').count()).toBe(600)

  const area = (await part(page, 'hall').boundingBox())!
  const grid = async () => (await page.locator('.pan-zoom-content').boundingBox())!
  const scale = async () => Math.round((await grid()).width / (32 * 22) * 100) / 100
  const [x, y] = [195, area.y + 100]
  expect(await scale()).toBe(0.5)

  const touch = await page.context().newCDPSession(page)
  const fingers = (apart: number) => [{ x: x - apart, y, id: 1 }, { x: x + apart, y, id: 2 }]
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: fingers(30) })
  await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: fingers(60) })
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await expect.poll(scale).toBe(1)

  await page.mouse.move(x, y)
  await page.mouse.wheel(0, -3000)
  await expect.poll(scale).toBe(2)
  await page.mouse.down()
  await page.mouse.move(x + 60, y + 40, { steps: 3 })
  await page.mouse.up()
  await page.mouse.down()
  await page.mouse.move(x + 2000, y + 2000, { steps: 3 })
  await page.mouse.up()
  await expect.poll(grid).toMatchObject({ x: area.x, y: area.y })
  await page.mouse.move(x, y)
  await page.mouse.wheel(0, 3000)
  await expect.poll(scale).toBe(0.4)
  expect(await part(page, 'chosen').count()).toBe(0)
  await seats(page, '-N').first().tap() // too small for a finger: the map comes closer
  await expect.poll(scale).toBe(1.6)
  expect(await part(page, 'chosen').count()).toBe(0)
  await seats(page, '-N').first().tap()
  await part(page, 'chosen').waitFor()
  expect(await scale()).toBe(1.6)
})

test('a purchase whose response is lost is not sent again, and leads to the records of the account that paid', async ({ page }) => {
  await openAt(page, 'pages/systemPay/movie/pay')
  await arm(page, [faultOn('buyFilm', 'broken JSON')])
  await page.locator('[data-test=phone] input').fill('1')
  await part(page, 'pay-SYS').click()
  await payFromBalance(page)
  await text(page, '查看明细').click()
  await page.waitForURL(/pages\/user\/wallet/)
  expect((await readBooks(page)).paid).toHaveLength(1)
})
