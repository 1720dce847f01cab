import type { Page } from 'playwright-core'
import jsQR from 'jsqr'
import { describe, expect } from 'vitest'
import { faultOn, readBooks } from '../money-faults'
import { untilStill } from '../screen'
import { arm, hold, logIn, openApp, test } from './app'
import { persevere } from './click-through-payment'
import { asked, goBack, openLoggedIn, part, shows, typePassword } from './steps'

const beer = '/pages/tools/beerDevice'
const services = '/pages/preview/index?id=13'
const text = (page: Page, text: string) => page.getByText(text, { exact: true }).locator('visible=true').last()
const tap = (page: Page, label: string) => text(page, label).click()
const movements = async (page: Page) => (await readBooks(page)).movements.map(({ strategy, amount }) => `${strategy} ${amount}`)

/** Takes what the open picker shows. */
async function pick(page: Page, field: string) {
  await part(page, field).click()
  const confirm = page.locator('.sar-popup:visible').getByText('确认')
  await confirm.click()
  await confirm.waitFor({ state: 'hidden' })
}

describe('a customer', () => {
  test('pays a keg with coupons and a bank card, and a glass with a pickup code', async ({ page }) => {
    await openLoggedIn(page, services)
    await tap(page, '打一桶')
    await shows(page, 'due', '￥42')
    const release = await hold(page, /payInfo/)
    await part(page, 'jiuquan').click()
    await shows(page, 'due', '￥--')
    await release()
    await shows(page, 'due', '￥370')
    await part(page, 'pay-FAST').click()
    await tap(page, '去支付')
    await part(page, 'card').click()
    await part(page, 'bank-code').locator('input').fill('123456')
    await tap(page, '确认')
    await shows(page, 'receipt', /银行卡快捷支付.*实付金额：370.*抵扣金额：58/)
    expect([await movements(page), (await readBooks(page)).paid]).toEqual([['jiuquan -58'], [370]])

    await openApp(page, '/pages/systemPay/beerDevice/orderPay?id=7001')
    await tap(page, '核销码核销')
    await part(page, 'code').locator('input').fill('h3n8cf')
    await tap(page, '确认取酒')
    await text(page, '核销码已使用或已过期').waitFor()
    await part(page, 'code').locator('input').fill('k7m2qx')
    await tap(page, '确认取酒')
    await text(page, '核销成功').waitFor()

    await page.context().grantPermissions(['geolocation'])
    await page.context().setGeolocation({ latitude: 28.0835, longitude: 112.9153 })
    await openApp(page, `${beer}/order?type=2`)
    await part(page, 'entry').filter({ hasText: '6108' }).click()
    await shows(page, 'state', '已完成')
    await shows(page, 'nearest', '梧桐里精酿小馆')
  })

  test('is led to their orders when nobody knows whether the draw was paid', async ({ page }) => {
    await openLoggedIn(page, '/pages/systemPay/beerDevice/orderPay?id=7001')
    await shows(page, 'due', '￥0')
    await tap(page, '去支付')
    await part(page, 'password').waitFor()
    await arm(page, [faultOn('beerOrder/pay$', 'broken JSON')])
    await typePassword(page)
    await tap(page, '查看订单')
    await shows(page, 'entry', /7001已完成/)
    expect(await movements(page)).toEqual(['jiujiao -18'])
  })

  test('without a pay password is led to set one, and is told the fee of a gift', async ({ page }) => {
    await logIn(page)
    await arm(page, [
      { path: 'customer/api/info', answer: { code: 200, userId: '10001', phone: '13800138000', isPayword: false } },
      { path: 'transfer/rule', answer: { code: 200, rule: { scale: 3, scaleType: 1 } } },
    ])
    await openApp(page, `${beer}/index`)
    await shows(page, 'fee', '转账服务费3%')
    await openApp(page, '/pages/systemPay/beerDevice/orderPay?id=7001')
    await page.locator('[data-test=pay-SYS][aria-checked=true]').waitFor()
    await tap(page, '去支付')
    await page.waitForURL(/pay-pwd\?type=1/)
  })

  test('pays a vending order once, and is sent back by a code that names none', async ({ page }) => {
    await openLoggedIn(page, services)
    await tap(page, '售货机订单')
    await shows(page, 'goods', 'X1￥5.25')
    await text(page, '消费券').waitFor()
    await tap(page, '去支付')
    await text(page, '请选择支付方式').waitFor()
    await tap(page, '消费券')
    await tap(page, '去支付')
    await typePassword(page)
    await shows(page, 'receipt', /支付金额：15.75.*可获积分：3.94/)

    await openApp(page, '/pages/systemPay/device/orderPay?id=9001')
    await page.waitForURL(/device\/success/)
    expect(await movements(page)).toEqual(['xiaofeiquan -15.75'])

    await openApp(page, '/pages/systemPay/device/orderPay?id=1')
    await text(page, '出错啦~ 请重新扫码').waitFor()
    await tap(page, '取消')
    await page.waitForURL(url => !url.hash.includes('orderPay'))
  })

  test('gets the receipt of a vending order whose payment response was lost', async ({ page }) => {
    await openLoggedIn(page, '/pages/systemPay/device/orderPay?id=9001')
    await tap(page, '余额支付')
    await tap(page, '去支付')
    await part(page, 'password').waitFor()
    await arm(page, [faultOn('pay/buy', 'broken JSON')])
    await typePassword(page)
    await tap(page, '查看订单')
    await shows(page, 'receipt', '支付金额：15.75')
    expect(await movements(page)).toEqual(['yue -15.75'])
  })

  test('whose login has expired comes back to the vending order', async ({ page }) => {
    await openLoggedIn(page, services)
    await arm(page, [{ path: 'thirdOrder/detail', answer: { code: 401 }, times: 1 }])
    await tap(page, '售货机订单')
    await page.waitForURL('**/account/appLogin')
    await page.locator('input:visible').first().fill('13800138000')
    await page.locator('input[type=password]').fill('demo123')
    await page.getByText('我已阅读并同意').click({ position: { x: 4, y: 4 } })
    await page.locator('uni-button:visible', { hasText: '登录' }).click()
    await shows(page, 'goods', 'X1￥5.25')
  })

  test('deposits a card and gives cellar money away, and all pages agree', async ({ page }) => {
    await openLoggedIn(page, `${beer}/index`)
    await tap(page, '我的酒卡')
    await part(page, 'entry').first().getByText('存入酒窖').click()
    await tap(page, '确认存入')
    await shows(page, '已存入酒窖', '￥658')
    await shows(page, 'entry', /LC20260504已存入/)
    await goBack(page)
    await shows(page, 'cellar', '544')

    const amount = part(page, 'amount').locator('input')
    await part(page, 'recipient').locator('input').fill('13900139000')
    await amount.fill('0.5')
    await tap(page, '立即赠送')
    await text(page, '请输入正确的金额').waitFor()
    await amount.fill('12.349')
    await expect.poll(() => amount.inputValue()).toBe('12.34')
    await tap(page, '立即赠送')
    await typePassword(page, '000000')
    await tap(page, '重新支付')
    await tap(page, '立即赠送')
    await shows(page, 'payee', '13900139000')
    await typePassword(page)
    await page.waitForURL(/currencyStatus\?type=0/)

    await openApp(page, `${beer}/queue`)
    await shows(page, 'entry', /LC20260502.*39%/)
    await tap(page, '已完成')
    await shows(page, 'entry', /LC20260501.*免单时间/)
    await tap(page, '我的酒窖')
    await shows(page, 'cellar', '531.66')
    await tap(page, '赠送明细')
    await shows(page, 'entry', /12.34元酒卡.*139\*{4}9000/)
    await part(page, 'back').click()

    await tap(page, '我的酒券')
    await shows(page, 'giftable', '90')
    await shows(page, 'record', '购卡赠送酒券')
    await part(page, 'period').click()
    await tap(page, '近三个月')
    const { beginTime, endTime } = await asked(page, 'account/records', () => tap(page, '确定'))
    expect([beginTime.slice(10), endTime.slice(10)]).toEqual([' 00:00:00', ' 23:59:59'])
    await expect.poll(() => part(page, 'record').count()).toBe(2)
    await part(page, 'picker-field').first().click()
    const giftable = page.locator('.sar-popup:visible').getByText('可赠送酒券')
    await giftable.waitFor()
    await untilStill(page) // a wheel that still turns takes no tap
    await giftable.click()
    await untilStill(page)
    expect(await asked(page, 'account/records', () => page.locator('.sar-popup:visible').getByText('确认').click())).toMatchObject({ strategy: 'jiuquan2', beginTime })
    await tap(page, '赠送酒券')
    await page.waitForURL(/wallet\/transfer\?id=jiuquan2/)
  })

  test('gets a poster whose code claims the gift', async ({ page }) => {
    await openLoggedIn(page, `${beer}/giveLog`)
    const recorded = page.waitForRequest(request => !!request.postData()?.includes('shareUrl'))
    await tap(page, '分享海报')
    expect((await recorded).postData()).toMatch(/^paycode=GF8803&shareUrl=.*uploads/)
    const { data, width, height } = await part(page, 'poster').locator('img').evaluate(async (poster: HTMLImageElement) => {
      await poster.decode()
      const scale = poster.naturalWidth / 690
      const context = new OffscreenCanvas(480, 480).getContext('2d')!
      context.drawImage(poster, 508 * scale, 596 * scale, 160 * scale, 160 * scale, 0, 0, 480, 480)
      return { data: [...context.getImageData(0, 0, 480, 480).data], width: 480, height: 480 }
    })
    expect(jsQR(new Uint8ClampedArray(data), width, height)?.data).toMatch(/pages\/splash.*&pc=GF8803$/)
  })

  test('buys a card from a store that has some, and finds machines on the map', async ({ page }) => {
    await openLoggedIn(page, `${beer}/nearby`)
    const offerOf = (store: string) => part(page, 'store').filter({ hasText: store }).locator('[data-test=beer]')
    await offerOf('云麓超市').click()
    await text(page, '门店今日酒卡已售罄').waitFor()
    await page.locator('.uni-modal__btn_primary').click()
    await offerOf('炭香小院').getByText('库存：0').click()
    await page.waitForURL(/goods\/info\/index\?id=2012&sid=38/)
    await part(page, 'back').click()
    await offerOf('小满便利店').getByText('库存：7').click()
    await part(page, 'beer').first().waitFor({ state: 'hidden' })
    await tap(page, '立即购买')
    await page.locator('.sar-popup:visible').getByText('立即购买').click()
    await page.waitForURL(/previewOrder.*bsid=39/)
    expect(await persevere(page, /pages\/order\/success/)).toBe('pages/order/success')
    await page.getByText('恭喜您支付成功').waitFor()
    await goBack(page)
    await part(page, 'back').click()
    await offerOf('小满便利店').getByText('库存：6').waitFor()
    await openApp(page, `${beer}/card?type=1`)
    await expect.poll(() => part(page, 'entry').count()).toBe(3)

    await openApp(page, `${beer}/map`)
    const markers = page.locator('img[src*="beer/marker"]')
    await expect.poll(() => markers.count()).toBe(9)
    await part(page, 'keyword').locator('input').fill('梧桐里')
    await part(page, 'search').click()
    await expect.poll(() => markers.count()).toBe(1)
    await markers.click()
    await page.locator('[data-test=machine][aria-selected=true]', { hasText: '梧桐里' }).getByText('到店').click()
    await text(page, '高德地图').waitFor()
  })
})

describe('an owner', () => {
  test('renames a machine, and sets its hours, address and sharing', async ({ page }) => {
    await openLoggedIn(page, `${beer}/device`)
    const machine = part(page, 'machine').first()
    await machine.locator('[data-test=rename]').click()
    const name = part(page, 'rename-dialog').locator('input')
    await expect.poll(() => name.inputValue()).toContain('梧桐里')
    await name.fill('')
    await tap(page, '保存')
    await text(page, '请输入设备名称').waitFor()
    await name.fill('吧台机')
    await tap(page, '保存')
    await machine.getByText('吧台机').waitFor()

    await machine.getByText('营业时间').click()
    await tap(page, '10:00-23:00')
    await tap(page, '重置')
    await part(page, 'confirm-range').click()
    await text(page, '请完善营业时间').waitFor()
    await pick(page, 'from')
    await pick(page, 'to')
    await part(page, 'confirm-range').click()
    // Another district of the held province and city, one without towns
    await tap(page, '湖南省长沙市岳麓区稻香镇')
    await part(page, 'region-tab').nth(2).click()
    await tap(page, '望城区')
    await text(page, '湖南省 长沙市 望城区').waitFor()
    await page.locator('input:visible').fill('滨水路9号')
    await arm(page, [{ path: 'geocoder', answer: { status: 347 }, times: 1 }])
    await tap(page, '保存')
    await text(page, '无法定位该地址，请检查后重试').waitFor()
    const saved = await asked(page, 'device/update', () => tap(page, '保存'))
    expect(Object.keys(saved).sort()).toEqual(['beginTime', 'deviceAddress', 'endingTime', 'gpsLat', 'gpsLgt', 'id', 'licenseAddrArea', 'licenseAddrCity', 'licenseAddrProvince'])
    await machine.getByText('滨水路9号').waitFor()

    await machine.getByText('绑定设置').click()
    await part(page, 'scale').locator('input').fill('12.50')
    await part(page, 'sharer').locator('input').fill('')
    expect(await asked(page, 'authorize/update', () => tap(page, '保存'))).toEqual({ userPhone: '13900139000', scale: '12.50', deviceId: 'BM8601' })
    await machine.waitFor()
  })

  test('reads the records, the team and the earnings', async ({ page }) => {
    await openLoggedIn(page, `${beer}/device`)
    await part(page, 'machine').first().getByText('收益明细').click()
    await shows(page, 'figure', /234.8\s*可赠酒券收益/)
    await part(page, 'keyword').locator('input').fill('P26120466')
    await part(page, 'search').click()
    await expect.poll(() => part(page, 'revenue').allInnerTexts()).toEqual([expect.stringMatching(/P26120466[\s\S]*36[\s\S]*3\.6/)])
    await goBack(page)

    await tap(page, '售货机')
    await text(page, '银杏里北门饮料机').waitFor()
    await part(page, 'total').click()
    await shows(page, 'revenue', '设备名称：银杏里北门饮料机')
    await part(page, 'days').click()
    await pick(page, 'from')
    await pick(page, 'to')
    const day = expect.stringMatching(/^\d{4}-\d\d-\d\d$/)
    expect(await asked(page, 'dividend/list', () => part(page, 'confirm-range').click())).toEqual({ 'pageNum': '1', 'pageSize': '20', 'params[beginTime]': day, 'params[endTime]': day })
    await part(page, 'days').click()
    await tap(page, '重置')
    await shows(page, 'total', '72.66')

    await openApp(page, `${beer}/team`)
    await shows(page, 'figure', /23\s*推广机主/)
    await tap(page, '推广服务站')
    await expect.poll(() => part(page, 'member').count()).toBe(4)

    await openApp(page, '/pages/device/index')
    await part(page, 'earning').last().click()
    await shows(page, 'record', '+186.4')
    await shows(page, 'figure', /92.5\s*上月收益/)
  })
})
