/*
 * Covers the address book in a browser: adding, changing and deleting addresses, choosing a region
 * by list or on a map, and handing an address to the checkout. Most tests open a form, start
 * recording its requests, fill it in and then compare what was sent. Answers are delayed, dropped
 * or replaced with arm, to show what the form does when regions, countries or the map point come
 * late or not at all.
 */
import type { Locator, Page, Request } from 'playwright-core'
import { expect } from 'vitest'
import { untilStill } from '../screen'
import { arm, logIn, openApp, test } from './app'
import { button, part } from './steps'

/**
 * The label must be a direct child of the view that holds the field, and its whole text must be
 * equal. A label that merely contains the words doesn't match.
 */
const field = (page: Page, label: string) => page.locator(`uni-view:has(> uni-view:text-is("${label}")) input:visible, uni-view:has(> uni-view:text-is("${label}")) textarea:visible`).last()
/**
 * Gives back a poll, not a result: the caller adds the expected list and awaits it. The messages
 * are compared in the order of the fields.
 */
const problems = (page: Page) => expect.poll(() => part(page, 'problem').allTextContents())
const region = (page: Page) => part(page, 'region-field').textContent()

async function choose(page: Page, ...names: string[]) {
  for (const name of names)
    await part(page, 'region').getByText(name, { exact: true }).click()
}

/** The fields of what was sent to a path. */
function watchSent(page: Page, method: string, path: string) {
  // The list is handed out empty and grows with each request, so recording has to start before the
  // tap that sends something. The method matters, because adding and changing an address share one
  // path.
  const sent: Record<string, string>[] = []
  page.on('request', (request: Request) => {
    if (request.method() === method && new URL(request.url()).pathname === path)
      sent.push(Object.fromEntries(new URLSearchParams(request.postData() ?? '')))
  })
  return sent
}

async function openNewAddress(page: Page) {
  await logIn(page)
  await openApp(page, '/pages/user/receivingAddress/index')
  await button(page, '添加新地址').click()
  await page.waitForURL('**/binding')
}

test('adds an address once, and says at each field what is missing', async ({ page }) => {
  await openNewAddress(page)
  const saved = watchSent(page, 'POST', '/customer/api/addr')
  await button(page, '保存').click()
  await problems(page).toEqual(['请输入收货人姓名', '请输入联系电话', '请选择所在地区', '请输入详细地址'])

  await field(page, '收货人姓名').fill('周')
  await field(page, '联系电话').fill('13711112222')
  await field(page, '详细地址').fill('人民东路 1 号')
  await part(page, 'region-field').click()
  await choose(page, '湖南省', '长沙市', '浏阳市') // has no streets
  await page.getByText('公司', { exact: true }).click()
  await part(page, 'own-label').click()
  await page.keyboard.type('hometown')
  await page.keyboard.press('Enter')
  await button(page, '保存').click()
  await problems(page).toEqual(['姓名长度最少为两位'])
  await field(page, '收货人姓名').fill('周周')

  await arm(page, [{ path: 'api/addr', drop: true }])
  await button(page, '保存').click()
  await page.getByText('网络连接不太顺畅').waitFor()
  await arm(page, [{ path: 'api/addr', delay: 3000, times: 1 }])
  await button(page, '保存').dblclick()
  await button(page, '保存').click({ force: true })
  await page.waitForURL('**/index')
  const card = part(page, 'address').filter({ hasText: '人民东路 1 号' })
  await card.getByText('湖南省 长沙市 浏阳市').waitFor()
  expect(await card.count()).toBe(1)
  // Two requests in all: the dropped one and the delayed one. The second and third tap during the
  // delay sent nothing, or there would be four.
  expect(saved).toHaveLength(2)
  // No street was chosen, so townId goes out as 0. The latitude isn't typed anywhere in the form;
  // it is looked up for the address.
  expect(saved[1]).toMatchObject({ name: '周周', townId: '0', countryArea: '86', labelName: 'hometown', latitude: expect.stringMatching(/^2\d\./) })
})

test('never mixes the regions of two provinces', async ({ page }) => {
  await openNewAddress(page)
  const { data } = await (await page.request.get('/system/api/address/province?countryCode=86')).json()
  const idOf = (name: string) => data.find((province: { name: string }) => province.name === name).id
  await part(page, 'region-field').click()
  // The cities of the first province arrive two seconds late, when the second province is already
  // chosen. That late answer must not replace the newer choice, so the tabs are read only after it
  // has come.
  await arm(page, [{ path: `tree/${idOf('湖南省')}`, delay: 2000 }])
  const late = page.waitForResponse(`**/tree/${idOf('湖南省')}`)
  await choose(page, '湖南省', '浙江省', '杭州市')
  await late
  expect(await part(page, 'region-tab').allTextContents()).toEqual(['浙江省', '杭州市', '请选择'])

  // A province whose cities do not come can be tapped again, and nothing of the former one is left
  await arm(page, [{ path: `tree/${idOf('福建省')}`, drop: true }])
  await part(page, 'region-tab').first().click()
  await choose(page, '福建省')
  await page.getByText('网络连接不太顺畅').waitFor()
  expect(await part(page, 'region-tab').allTextContents()).toEqual(['福建省'])
  await arm(page, [])
  await choose(page, '福建省', '厦门市', '思明区')
  await expect.poll(() => region(page)).toBe('福建省 厦门市 思明区')

  // Half a choice is no choice
  await part(page, 'region-field').click()
  await part(page, 'region-tab').first().click()
  await choose(page, '湖南省')
  await part(page, 'close').click()
  expect(await region(page)).toBe('福建省 厦门市 思明区')
})

test('asks for the region anew when the country changes', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/user/receivingAddress/binding?type=1&id=3')
  await expect.poll(() => region(page)).toBe('香港岛 中西区 上环')
  const saved = watchSent(page, 'PUT', '/customer/api/addr')
  await part(page, 'picker-field').getByText('香港').click()
  const middle = async (what: Locator) => what.boundingBox().then(box => box!.y + box!.height / 2)
  const wheel = page.locator('.uni-picker-view-indicator:visible')
  await page.locator('.sar-popup:visible').waitFor()
  // The popup has to stand still first, or the click could land on another row of the moving
  // wheel.
  await untilStill(page)
  await page.getByText('澳门').click()
  // Compares the middle of the row with the middle of the wheel's indicator. A precision of 0
  // digits allows a gap of less than half a pixel.
  await expect.poll(async () => await middle(page.getByText('澳门')) - await middle(wheel)).toBeCloseTo(0, 0)
  await untilStill(page)
  await button(page, '确认').click()
  await part(page, 'picker-field').getByText('澳门').waitFor()
  await button(page, '保存').click()
  await problems(page).toEqual(['请选择所在地区'])

  await part(page, 'region-field').click()
  await choose(page, '氹仔', '嘉模堂区')
  await arm(page, [{ path: 'geocoder', delay: 20_000 }]) // nobody waits that long for a point on the map
  await button(page, '保存').click()
  await page.waitForURL(url => !url.href.includes('binding'))
  expect(saved).toMatchObject([{ id: '3', countryArea: '853', nameExt: '氹仔 嘉模堂区', townId: '0', labelName: '公司' }])
  // The geocoder has not answered by then, so the address is saved without a point.
  expect(saved[0]).not.toHaveProperty('latitude')
})

test('keeps the country of an address that is saved before the countries are there', async ({ page }) => {
  await logIn(page)
  await arm(page, [{ path: 'basics/phonePrefix', delay: 20_000 }])
  await openApp(page, '/pages/user/receivingAddress/binding?type=1&id=3')
  const saved = watchSent(page, 'PUT', '/customer/api/addr')
  await field(page, '详细地址').fill('荷李活道 128 号')
  await button(page, '保存').click()
  // The list of countries is still on its way, so 852 can only come from the address itself.
  await expect.poll(() => saved).toMatchObject([{ countryArea: '852', nameExt: '香港岛 中西区 上环', address: '荷李活道 128 号' }])
})

test('asks for the countries again when their field is opened', async ({ page }) => {
  // Only the first request fails. Opening the field has to send another one, which gets the usual
  // answer.
  await arm(page, [{ path: 'basics/phonePrefix', answer: { code: 500 }, times: 1 }])
  await openNewAddress(page)
  await part(page, 'picker-field').getByText('请选择').click()
  await page.getByText('香港').waitFor()
})

test('asks for no region where a country has none', async ({ page }) => {
  await arm(page, [{ path: 'address/province', answer: { code: 200, data: [] } }])
  await openNewAddress(page)
  const saved = watchSent(page, 'POST', '/customer/api/addr')
  await part(page, 'region-field').waitFor({ state: 'detached' })
  await field(page, '收货人姓名').fill('周周')
  await field(page, '联系电话').fill('13711112222')
  await field(page, '详细地址').fill('海滨大道 1 号')
  await button(page, '保存').click()
  await page.waitForURL('**/index')
  // Without provinces the name of the country takes the place of the region's names.
  expect(saved).toMatchObject([{ countryArea: '86', nameExt: '中国', address: '海滨大道 1 号' }])
})

test('offers no map where an address needs the ids of its region', async ({ page }) => {
  await openNewAddress(page)
  await part(page, 'region-field').waitFor()
  expect(await part(page, 'pick-place').count()).toBe(0)
})

test('takes a place from the map', async ({ page }) => {
  await page.route(/\.js$/, async (route) => { // saves a second build with the setting for the map form
    // This is a plain text replacement in each script. Should the setting be written differently
    // one day, nothing is replaced and the wait for pick-place fails.
    const script = await (await route.fetch()).text()
    await route.fulfill({ contentType: 'text/javascript', body: script.replace('addressFormMode:"addressList"', 'addressFormMode:"map"') })
  })
  await openNewAddress(page)
  const saved = watchSent(page, 'POST', '/customer/api/addr')
  await part(page, 'pick-place').click()
  const nearest = () => part(page, 'place').first().textContent()
  await expect.poll(nearest).toContain('小满便利店')
  // Each round pulls the map 200 pixels to the left and reads the first place again. The rounds
  // are 1.5 seconds apart and end once another place is the nearest.
  await expect.poll(async () => { // the map may still be settling under the first pull
    await page.mouse.move(300, 250)
    await page.mouse.down()
    await page.mouse.move(100, 250, { steps: 5 })
    await page.mouse.up()
    return nearest()
  }, { interval: 1500, timeout: 10_000 }).not.toContain('小满便利店')

  await page.locator('input:visible').fill('茶馆')
  await part(page, 'place').getByText('溪畔茶馆').click()
  await page.waitForURL('**/binding')
  await expect.poll(() => region(page)).toBe('湖南省 长沙市 岳麓区 稻香镇')
  await field(page, '收货人姓名').fill('阿布')
  await field(page, '联系电话').fill('13711112222')
  await button(page, '保存').click()
  await part(page, 'address').getByText('溪畔茶馆').waitFor()
  expect(saved).toMatchObject([{ townId: '0', latitude: expect.stringMatching(/^28\.0/), longitude: expect.stringMatching(/^112\.9/) }])
  // An address from the map is sent with its point, and without the id of a province.
  expect(saved[0]).not.toHaveProperty('proId')
})

test('keeps one default address, and deletes only what was confirmed', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/user/receivingAddress/index')
  // One boolean for each address, true where the mark shows a check. The whole list is compared,
  // so a second default would be noticed.
  const marks = async () => (await part(page, 'default').evaluateAll(marks => marks.map(mark => !!mark.querySelector('[class*="check-circle"]'))))
  await expect.poll(marks).toEqual([true, false, false])
  await part(page, 'default').nth(1).click()
  await expect.poll(marks).toEqual([false, true, false])

  const card = part(page, 'address').filter({ hasText: '林知夏' })
  await card.getByText('删除').click()
  // Three tries: the first is cancelled, the second is confirmed but refused by the server, and
  // only the third removes the card.
  await page.click('.uni-modal__btn_default')
  await card.getByText('删除').click()
  await arm(page, [{ path: 'addr/delete', answer: { code: 500, msg: '请稍后再试' }, times: 1 }])
  await page.click('.uni-modal__btn_primary')
  await page.getByText('请稍后再试').waitFor()
  expect(await card.count()).toBe(1)
  await card.getByText('删除').click()
  await page.click('.uni-modal__btn_primary')
  await card.waitFor({ state: 'detached' })
  expect(await part(page, 'address').count()).toBe(2)
})

test('hands the chosen address to the checkout', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/systemPay/goods/previewOrder?type=1&skuId=100101&qty=1&receivingType=2')
  await part(page, 'address').getByText('云麓花园').click()
  await page.waitForURL('**/receivingAddress/**')
  await part(page, 'default').nth(1).click() // changes the default, and chooses nothing
  await part(page, 'address').getByText('荷李活道').click()
  await page.waitForURL('**/previewOrder**')
  await part(page, 'address').getByText('荷李活道').waitFor()
})
