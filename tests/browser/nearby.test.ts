import type { Page } from 'playwright-core'
import { describe, expect } from 'vitest'
import { readBooks } from '../money-faults'
import { arm, logIn, openApp, test } from './app'
import { scanPoster } from './poster'
import { goBack, move, part, text } from './steps'

const names = (page: Page) => part(page, 'name').allTextContents()

async function payFromBalance(page: Page) {
  await part(page, 'pay-SYS').click()
  await page.locator('.sar-keyboard:visible').waitFor()
  await page.keyboard.type('123456')
}

/** The user pays in the provider's app, and the server then hears that the bank has refused. */
async function failAtBank(page: Page) {
  await arm(page, [{ path: 'pay/result', answer: { code: 500, msg: '余额不足 & 超出限额' } }])
  await page.frameLocator('iframe').getByText('确认付款').click()
  await text(page, '余额不足 & 超出限额').waitFor()
}

describe('a guest', () => {
  test('without a position filters the stores, searches them and moves to another city', async ({ page }) => {
    const first = page.waitForRequest(/nearby\/list/)
    await openApp(page, '/pages/tabbar/nearby')
    expect((await first).url()).toContain('pageNum=1&pageSize=20&orderByType=4&orderByCollation=1')
    expect((await first).headers().latitude).toBe('28.08452')
    await expect.poll(() => names(page)).toHaveLength(20)
    await part(page, 'store').last().scrollIntoViewIfNeeded()
    await text(page, '都被你看光啦').waitFor()
    expect(new Set(await names(page)).size).toBe(await part(page, 'store').count())

    await part(page, 'filter-category').click()
    await part(page, 'filter-panel').getByText('美食').click()
    await part(page, 'filter-sort').click()
    await text(page, '高价优先').click()
    await expect.poll(() => names(page)).toEqual(['望溪饭店', '老灶台家常菜', '一碗清汤米粉', '早安包子铺'])
    await part(page, 'filter-hours').click()
    const slider = part(page, 'hours').locator('.sar-slider__track')
    await slider.click({ position: { x: (await slider.boundingBox())!.width / 3, y: 2 } })
    await text(page, '08:00~23:59').waitFor()
    const windowed = page.waitForRequest(/industry=110.*beginTime=08&endingTime=23/)
    await text(page, '完成').click()
    await windowed

    await part(page, 'city').click()
    await part(page, 'letter-S').click()
    await expect.poll(async () => Math.round((await page.locator('#nearbyCity-S').boundingBox())!.y)).toBe(44)
    await text(page, '上海市').click()
    await expect.poll(() => part(page, 'city').textContent()).toBe('上海市')
    await expect.poll(() => part(page, 'store').first().textContent()).toMatch(/望溪饭店.*上海市/)

    await part(page, 'search').click()
    await page.locator('input:visible').fill('咖啡')
    await page.keyboard.press('Enter')
    await expect.poll(() => names(page)).toEqual(['半亩咖啡'])
    await goBack(page)
    await expect.poll(() => part(page, 'history').allTextContents()).toEqual(['咖啡'])
  })

  test('sees what is around them also while the map service can name no place', async ({ page }) => {
    await page.context().grantPermissions(['geolocation'])
    await page.context().setGeolocation({ latitude: 39.9, longitude: 116.4 })
    await arm(page, [{ path: 'maps/ws/', answer: { status: 0 } }])
    const list = page.waitForRequest(/nearby\/list/)
    await openApp(page, '/pages/tabbar/nearby')
    expect(Number((await list).headers().latitude)).toBeCloseTo(39.9, 1)
    await expect.poll(() => part(page, 'city').textContent()).toBe('当前位置')
  })

  test('finds the chosen city in the search bar of a described page', async ({ page }) => {
    await openApp(page, '/pages/preview/index?id=11')
    await page.click('[data-test=advertisement] [data-test=close]')
    await page.locator('[data-test=advertisement]').waitFor({ state: 'detached' })
    await part(page, 'city').getByText('长沙市').click()
    await text(page, '北京市').click()
    await part(page, 'city').getByText('北京市').waitFor()
  })

  test('sees a store and the estimate of a payment, and logs in to pay', async ({ page }) => {
    await openApp(page, '/pages/nearby/store/info?id=33&step=1')
    await part(page, 'quick-pay').click() // it has no goods
    await part(page, 'payee').getByText('早安包子铺').waitFor()
    await page.locator('input:visible').fill('40')
    await expect.poll(() => part(page, 'estimate').textContent()).toBe('2')
    await expect.poll(() => page.evaluate(() => localStorage.getItem('userSalt'))).toMatch(/^\w{6}$/)
    await part(page, 'submit').click()
    await page.waitForURL(/appLogin/)
  })
})

describe('a shopper', () => {
  test('collects and shares a store, fills its cart and pays for a pick-up', async ({ page }) => {
    await logIn(page)
    await openApp(page, '/pages/nearby/store/info?id=21')
    const wasCollected = await part(page, 'collect').getAttribute('aria-checked')
    await part(page, 'collect').click()
    await expect.poll(() => part(page, 'collect').getAttribute('aria-checked')).not.toBe(wasCollected)
    await part(page, 'share').click()
    expect(await scanPoster(page)).toContain('/pages/nearby/store/info&scene=id=21')
    await part(page, 'close').click()

    await part(page, 'grouping').getByText('饮品').click()
    await expect.poll(() => part(page, 'goods').count()).toBe(1)
    await part(page, 'choose').click()
    await part(page, 'add').click()
    await part(page, 'spec').getByText('大杯').click() // before the count has been sent
    await part(page, 'add').click()
    await part(page, 'sku-popup').locator('[data-test=more]').click()
    await part(page, 'count').getByText('2').waitFor()
    await part(page, 'sku-popup').locator('[data-test=close]').click()
    await expect.poll(() => part(page, 'total').textContent()).toContain('74.00')

    await part(page, 'grouping').getByText('全部').click()
    await expect.poll(() => part(page, 'goods').count()).toBeGreaterThan(2)
    await part(page, 'open-cart').click()
    await part(page, 'line').filter({ hasText: '中杯' }).locator('[data-test=less]').click()
    await page.locator('.sar-popup').getByText('去结算').click()

    await expect.poll(() => part(page, 'to-pay').textContent()).toContain('52.00')
    await part(page, 'more').click()
    await text(page, '快递配送').click()
    await expect.poll(() => part(page, 'to-pay').textContent()).toContain('84.00')
    await text(page, '到店自取').click()
    await part(page, 'pickup-time').click()
    await part(page, 'day').last().click()
    await part(page, 'hour').getByText('07:40').click()
    await part(page, 'submit').click()
    const created = page.waitForRequest(/create\/basket$/)
    await payFromBalance(page)
    expect((await created).postDataJSON()).toMatchObject({ receivingType: '2', predictTime: expect.stringMatching(/^\d{4}-\d\d-\d\d 07:40$/) })
    await page.waitForURL(/order\/success/)
    expect(await readBooks(page)).toMatchObject({ paid: [78] })
    await goBack(page)
    await part(page, 'cart-bar').getByText('请选择商品').waitFor()
  })

  test('empties a store\'s cart, and looks at its reviews with pictures', async ({ page }) => {
    await logIn(page)
    await openApp(page, '/pages/nearby/store/info?id=35')
    await part(page, 'pieces').click()
    await part(page, 'clear').click()
    await page.locator('.uni-modal__btn_primary').click()
    await part(page, 'cart-bar').getByText('请选择商品').first().waitFor()
    await part(page, 'tab').getByText('评价').click()
    await text(page, '有图(13)').click()
    await expect.poll(() => part(page, 'review').count()).toBe(13)
  })

  test('cannot pay a pre-order whose price is out of date, and never orders twice', async ({ page }) => {
    await logIn(page)
    await openApp(page, '/pages/systemPay/nearby/store/previewOrder?storeId=35')
    await text(page, '13800138000').waitFor()
    await part(page, 'submit').getByText('去支付').waitFor()
    await arm(page, [{ path: 'basket/pre', drop: true }])
    await part(page, 'more').first().click()
    await part(page, 'submit').getByText('再试一次').waitFor()
    await arm(page, [])
    await part(page, 'submit').click()
    await expect.poll(() => part(page, 'to-pay').textContent()).toContain('116.00')
    await part(page, 'submit').click()
    await part(page, 'pay-WX').click()
    await failAtBank(page)
    await text(page, '重新支付').click()
    await page.waitForURL(/order\/index/) // the order is there, and is paid from there
  })

  test('pays at the counter, with a receipt whatever the server knows of it by then, rates the visit and finds it in the month\'s list', async ({ page }) => {
    await logIn(page)
    await openApp(page, '/pages/nearby/pay?id=21')
    for (const [typed, problem] of [['50000.01', '单笔消费金额不得超过5万！'], ['0', '请输入正确的金额']]) {
      await page.locator('input:visible').fill(typed)
      await part(page, 'submit').click()
      await text(page, problem).waitFor()
    }
    await arm(page, [{ path: 'store/pay/list', drop: true }, { path: 'store/pay/result', answer: { code: 500, msg: '支付单不存在' } }])
    await page.locator('input:visible').evaluate((field: HTMLInputElement) => { // pays before the runtime has reported the last digit
      field.focus()
      for (const typed of ['36', '36.5']) {
        field.value = typed
        field.dispatchEvent(new InputEvent('input', { bubbles: true }))
      }
      field.blur()
      document.querySelector<HTMLElement>('[data-test=submit]')!.click()
    })
    await payFromBalance(page)
    await part(page, 'paid').filter({ hasText: '36.50' }).waitFor()
    await part(page, 'nearby.收款方').getByText('麦垄手工面包房').waitFor()
    await part(page, 'nearby.付款方式').getByText('余额支付').waitFor()
    expect((await readBooks(page)).paid).toEqual([36.5])

    await part(page, 'star').nth(2).click()
    const rated = page.waitForResponse(/evaluate\/add/)
    await text(page, '提交').click()
    expect((await rated).request().postDataJSON()).toEqual({ orderId: expect.stringMatching(/^PAY/), score: '3' })
    await page.waitForURL(url => !url.hash.includes('success'))
    await arm(page, [])
    await openApp(page, '/pages/nearby/payDetail')
    await expect.poll(() => part(page, 'record').first().textContent()).toMatch(/麦垄手工面包房.*-36\.5.*余额支付/s)
  })

  test('keeps the amount when the bank refuses, and does not pay again what has arrived after all', async ({ page }) => {
    await logIn(page)
    await openApp(page, '/pages/systemPay/nearby/pay?id=48')
    await page.locator('input:visible').fill('50000') // the most that is taken
    await part(page, 'submit').click()
    await part(page, 'pay-WX').waitFor()
    expect(await part(page, 'pay-SYS').count()).toBe(0) // this store takes no account
    await part(page, 'pay-WX').click()
    await failAtBank(page)
    await part(page, 'nearby.收款方').getByText('快修手机维修').waitFor()
    await text(page, '重新支付').click()
    await expect.poll(() => page.locator('input:visible').inputValue()).toBe('50000')

    await arm(page, [])
    for (const money of ['20', '50000']) { // the first is another bill, the second has been paid
      await move(page, 'reLaunch', '/pages/systemPay/nearby/pay?id=48')
      await page.locator('input:visible').fill(money)
      await part(page, 'submit').click()
      await part(page, 'pay-ZFB').click()
      if (money === '20')
        await page.frameLocator('iframe').getByText('确认付款').click()
      await part(page, 'paid').filter({ hasText: money }).waitFor()
    }
    expect((await readBooks(page)).paid).toEqual([50000, 20])
  })
})

describe.concurrent('a scanned code of a store', { timeout: 60_000 }, () => {
  const inApp = (page: Page) => page.frameLocator('iframe').getByText('确认付款').click()

  async function inTab(page: Page) {
    const tab = page.context().pages()[1] ?? await page.context().waitForEvent('page')
    await tab.getByText('确认付款').click()
    await page.locator('.uni-modal', { hasText: '是否支付成功' }).locator('.uni-modal__btn_primary').click()
  }

  async function withCard(page: Page) {
    await part(page, 'card').click()
    await part(page, 'bank-code').locator('input').fill('123456')
    await part(page, 'pay-FAST').waitFor({ state: 'detached' }) // the modes have made way for the code
    await page.getByText('确认', { exact: true }).click()
  }

  // One mode for each way in which a payment comes back to its page
  test.for([
    ['ZFB', '支付宝', inApp],
    ['STRIPE', '国际信用卡', inTab],
    ['FAST', '银行卡快捷支付', withCard],
    ['CASH', '货到付款', async () => {}],
  ] as const)('is paid with %s, and stands in the month\'s list', async ([mode, name, approve], { page }) => {
    await logIn(page)
    await openApp(page, '/pages/tabbar/index')
    await part(page, 'scan').click()
    await page.locator('.uni-modal__textarea').fill('https://m.example.com/#/pages/nearby/pay?id=35')
    await page.locator('.uni-modal__btn_primary').click()
    await part(page, 'amount').locator('input').fill('47.3')
    await part(page, 'submit').click()
    await part(page, `pay-${mode}`).click()
    await approve(page)
    await part(page, 'paid').filter({ hasText: '47.30' }).waitFor()
    await part(page, 'nearby.付款方式').getByText(name).waitFor()
    expect((await readBooks(page)).paid).toEqual([47.3])
    await openApp(page, '/pages/nearby/payDetail')
    await part(page, 'record').first().filter({ hasText: new RegExp(`半亩咖啡.*-47\\.3.*${name}`, 's') }).waitFor()
  })
})
