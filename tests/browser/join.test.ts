import type { Locator, Page } from 'playwright-core'
import type { Fault } from '../../demo/faults'
import { expect } from 'vitest'
import { joinForm } from '../join-form'
import { arm, hold, logIn, openApp, test } from './app'
import { confirmDialog, goBack } from './steps'

const photo = { name: 'photo.svg', mimeType: 'image/svg+xml', buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 3"><path d="M0 0h4v3H0z" fill="#9bd"/></svg>') }

function applicant(page: Page) {
  const form = joinForm(page)

  async function choosePhotos(box: Locator, count = 1) {
    const choosing = page.waitForEvent('filechooser')
    await box.click()
    await (await choosing).setFiles(Array.from({ length: count }, () => photo))
  }

  return {
    ...form,
    choosePhotos,
    told: (text: string) => page.locator('uni-toast', { hasText: text }).waitFor(),

    async upload(...labels: string[]) {
      for (const label of labels) {
        await choosePhotos(form.row(label).locator('[data-test=add-picture]'))
        await form.row(label).locator('[data-test=picture]').waitFor()
      }
    },

    async uploadIdCard() {
      for (const side of await page.locator('[data-test=card-side]').all()) {
        await choosePhotos(side)
        await side.locator('uni-image').waitFor()
      }
      await expect.poll(() => form.valueOf('法人姓名')).toBe('林小满')
    },

    /** Picks the second place of the list, and gives its address. */
    async pickPlace(label: string) {
      await form.open(label)
      const place = page.locator('[data-test=place]').nth(1)
      await place.click()
      const address = await place.locator('.text-weak').textContent()
      await page.click('[data-test=confirm]')
      await form.row(label).getByText(address!.trim()).waitFor()
    },

    async pickFromList(label: string, keyword: string, name: string) {
      await form.open(label)
      await page.locator('[data-test=keyword] input').fill(keyword)
      await page.click('[data-test=search]')
      await expect.poll(() => page.locator('[data-test=entry]').allTextContents()).toEqual([name])
      await form.tap(name)
      await form.row(label).getByText(name).waitFor()
    },

    /** Submits, and gives the fields that went out. */
    async submit() {
      const sending = page.waitForRequest(/register\/submit/)
      await form.tap('提交资料')
      return Object.fromEntries(new URLSearchParams((await sending).postData()!))
    },

    /** From "under review" over the rejection to the type of a new application. Beneath them lies only what led there. */
    async beRejected() {
      await form.tap('返回')
      await page.waitForURL('**/join/index*')
      await page.request.post('/merchant/demo/store/review')
      await form.tap('立即入驻')
      await page.getByText('拒绝原因：营业执照照片反光').waitFor()
      await form.tap('重新提交')
      await page.waitForURL('**/join/type*')
      await goBack(page)
      await form.tap('立即入驻')
      await form.tap('重新提交')
      await page.getByText('线上店铺').click()
    },
  }
}

test('applies the classic way, is rejected, and begins anew', { timeout: 120_000 }, async ({ page }) => {
  const user = applicant(page)
  await logIn(page)
  await openApp(page, '/pages/store/join/index')
  await user.tap('立即入驻')
  await page.getByText('实体门店').first().click()
  await user.tap('下一步')
  await user.told('请选择类目')
  await user.select('营业范围')
  await user.tap('下一步')

  await user.row('商务手机号').scrollIntoViewIfNeeded()
  await user.tap('提交资料')
  await user.told('请输入店铺名称')
  await expect.poll(async () => (await user.row('店铺名称').boundingBox())!.y).toBeGreaterThan(0) // it was far above
  await user.fill({ 店铺名称: '小满食堂', 店主姓名: '林小满', 店主电话: '13900139000', 商务手机号: '13700000000' })
  await user.row('店主电话').getByText('该手机号已绑定其他店铺').waitFor()
  await user.tap('上一步')
  await user.tap('下一步')
  await user.upload('店铺头像', '营业执照')
  expect(await user.row('店铺头像').locator('[data-test=add-picture]').count()).toBe(0)
  await user.select('执照类型')
  await user.region('营业执照注册地址', '湖南省', '长沙市', '浏阳市')
  await user.pickPlace('实际经营地址')
  await user.uploadIdCard()
  await user.select('赠予折扣')

  await page.click('.uni-page-head-btn')
  await page.getByText('已填写的内容还没有提交').waitFor()
  await page.click('.uni-modal__btn_default')

  const stored = await hold(page, /file\/upload/)
  await user.choosePhotos(user.row('店铺门头照').locator('[data-test=add-picture]'), 4)
  await user.tap('提交资料')
  await user.told('图片上传中')
  await stored()
  await expect.poll(() => user.row('店铺门头照').locator('[data-test=picture]').count()).toBe(3)

  await user.tap('商家入驻协议') // ticks the row too
  await page.getByText('入驻条件').waitFor()
  await goBack(page)
  await user.tap('提交资料')
  await user.told('请先输入正确的店主电话')
  await arm(page, [{ path: 'store/check', delay: 700 }])
  await user.fill({ 店主电话: '13711112222' })
  const sent = await user.submit()
  expect(sent).toMatchObject({ name: '小满食堂', type: '2', industry: '110', creditCode: '91430104MA4DEM0001', letRatio: '0.0000', orderServiceFeePercent: '20', beginTime: '08:00' })
  expect([sent.realScenePhoto.split(',').length, sent.licenseAddrTown]).toEqual([3, undefined])
  expect(sent.legalPrincipalIdcardImgs).toMatch(/^http[^,]+,http[^,]+$/)
  await page.getByText('店铺正在审核中').waitFor()
  await user.beRejected()
  await page.getByText('请选择你的主营商品').waitFor()
})

test('applies through the settlement provider, and goes on from the drafts after a failed submit', { timeout: 120_000 }, async ({ page }) => {
  const user = applicant(page)
  const drafts = () => page.evaluate(() => Object.keys(localStorage).filter(key => key.startsWith('storeJoinStepFormData')).length)

  async function begin() {
    await user.select('营业范围')
    await user.tap('下一步')
    await user.told('请选择店铺类型')
    await user.select('店铺类型')
    await user.region('商家地址', '广东省', '东莞市') // has no districts
    await user.tap('下一步')
  }

  await logIn(page)
  await openApp(page, '/pages/store/join/index?joinType=2')
  await user.tap('立即入驻')
  await page.getByText('实体门店').first().click()
  await begin()

  await user.fill({ 商户简称: '灶边记食品专营店', 商户名称: '小满食品', 店主姓名: '林小满', 店主电话: '13711112222', 负责人邮箱: 'a@example.com' })
  await user.region('营业执照地址', '湖南省', '长沙市', '天心区', '坡子街街道')
  await user.pickPlace('营业执照详细地址')
  await user.tap('下一步')
  await user.told('商户简称已重复')
  await user.fill({ 商户简称: '小满' })
  await user.tap('下一步')

  await user.atStep('法人信息')
  await user.uploadIdCard()
  await user.upload('法人手持身份证照片')
  await user.row('证件有效期').getByText('2036-06-08').waitFor()
  await user.select('证件有效期', '2015年')
  await user.tap('下一步')

  await user.atStep('营业资质')
  await user.upload('营业执照')
  await user.row('证件有效期').getByText('2048-03-14').waitFor()
  await user.tap('下一步')

  await user.atStep('结算信息')
  await user.fill({ 结算账户卡号: '6222000011112222333', 结算卡户名: '小满食品', 手机号: '13711112222', 结算银行开户行地址: '人民路 1 号' })
  await user.pickFromList('结算银行开户行', '通宝', '通宝银行')
  await user.tap('下一步')
  await user.told('请选择结算银行开户行支行')
  await user.region('结算银行开户行地区', '湖南省', '长沙市')
  await user.pickFromList('结算银行开户行支行', '人民路', '通宝银行长沙市人民路支行')
  await user.tap('下一步')

  await user.atStep('资质证照')
  await user.open('经营行业')
  for (const text of ['零售百货', '水果生鲜'])
    await user.tap(text)
  await user.tap('确定')
  await user.upload('商户门头照片', '内部前台照片', '店内环境照片', '开户许可证照片')
  await user.tap('我已阅读并同意')
  await arm(page, [{ path: 'submitJinqianba', answer: { code: 500, msg: '通道维护中' }, times: 1 }])
  const first = await user.submit()
  await user.told('通道维护中')
  expect(first).toMatchObject({ merchantType: '2', city: '东莞市', contactSex: 'female', legalIdcardBegin: '2015-06-08', settAccountNo: '6222000011112222333', mccCode: '7213' })
  expect(await drafts()).toBe(5)

  // The same application again, with nothing typed
  await goBack(page)
  await confirmDialog(page)
  await page.getByText('实体门店').first().click()
  await begin()
  await page.click('.uni-modal__btn_primary')
  for (const step of ['法人信息', '营业资质', '结算信息', '资质证照']) {
    await user.tap('下一步')
    await user.atStep(step)
  }
  expect(await page.locator('[data-test=picture]:visible').count()).toBe(4)
  await user.tap('我已阅读并同意')
  expect(await user.submit()).toEqual(first)
  await page.getByText('店铺正在审核中').waitFor()
  expect(await drafts()).toBe(0)
  await user.beRejected()
  await page.getByText('请选择你的营业范围和店铺类型').waitFor()
})

test('keeps what was typed over an expired login, but not for another user', async ({ page }) => {
  const user = applicant(page)
  await logIn(page)
  await openApp(page, '/pages/store/join/join?type=1&joinType=1')
  await user.select('营业范围')
  await user.tap('下一步')
  await user.fill({ 法人姓名: '林小满' })

  async function logInAgain(...faults: Fault[]) {
    await arm(page, [{ path: 'store/check', answer: { code: 401 } }, ...faults])
    await user.fill({ 店主电话: '13711112222' })
    await page.waitForURL('**/account/appLogin')
    await page.locator('input:visible').first().fill('13800138000')
    await page.locator('input[type=password]').fill('demo123')
    await user.tap('我已阅读并同意')
    await page.locator('uni-button:visible', { hasText: '登录' }).click()
  }

  await logInAgain()
  await page.waitForURL('**/join/join*')
  expect(await user.valueOf('法人姓名')).toBe('林小满')
  await logInAgain({ path: 'customer/api/info', answer: { code: 200, userId: '10002', phone: '13700000000' } })
  await page.waitForURL('**/tabbar/index')
  await page.evaluate(() => (window as any).demoApp.navigateTo({ url: '/pages/store/join/join?type=1&joinType=1' }))
  await user.row('营业范围').getByText('请选择类目').waitFor()
  expect(await page.locator('[data-row=法人姓名] input').inputValue()).toBe('')
})
