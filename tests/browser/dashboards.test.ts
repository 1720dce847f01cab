import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { untilStill } from '../screen'
import { arm, logIn, openApp, test } from './app'
import { asked, goBack, part, shows, text } from './steps'
import { fill } from './wallet-steps'

const tap = (page: Page, label: string) => page.getByText(label, { exact: true }).locator('visible=true').last().click()

async function openService(page: Page, name: string) {
  await logIn(page)
  await openApp(page, '/pages/preview/index?id=13')
  await tap(page, name)
}

async function logInToPanel(page: Page, password = 'panel123') {
  await fill(page, 'username', 'admin')
  await fill(page, 'panel-password', password)
  await part(page, 'submit').click()
}

test('the data panel has a login of its own, which ends with the server\'s session', async ({ page }) => {
  await openService(page, '数据看板')
  await logInToPanel(page, 'wrong')
  await text(page, '账号或密码错误').waitFor()
  expect(await part(page, 'panel-password').locator('input').inputValue()).toBe('')
  await logInToPanel(page)
  await shows(page, '平台总流水', /\d{7}/)
  await shows(page, 'tile', /提现\s*\d+/)

  await page.reload()
  await shows(page, '平台总流水', /\d{7}/)
  await page.context().clearCookies({ name: 'panel-session' })
  await tap(page, '今日')
  await text(page, '账号登录').waitFor()
  expect(await page.evaluate(() => [localStorage.isLoginDataPanel, !!localStorage.token])).toEqual([undefined, true])
})

test('the panel\'s sheet takes a quick choice or two days, and remembers them', async ({ page }) => {
  await openService(page, '数据看板')
  await logInToPanel(page)
  await shows(page, '平台总流水', /\d{7}/)
  const today = new Date().toLocaleDateString('sv-SE')
  const openSheet = async () => {
    await part(page, 'tab').last().click()
    await part(page, 'confirm-range').waitFor()
    await untilStill(page)
  }
  const confirm = () => part(page, 'confirm-range').click()
  const pick = async (field: string) => {
    await part(page, field).click()
    const button = page.locator('.sar-popup:visible').getByText('确认')
    await button.click()
    await button.waitFor({ state: 'hidden' })
  }

  await openSheet()
  await pick('from')
  await confirm()
  await text(page, '请选择日期').waitFor()
  await pick('to')
  expect(await asked(page, 'new/count', confirm)).toEqual({ startTime: today, endTime: today })
  await shows(page, 'chosen-tab', '自定义时间')
  await shows(page, '平台总流水', /流水\s*\d{5}(\.|\s*$)/)

  const month = { startTime: `${today.slice(0, 8)}01`, endTime: today }
  await openSheet()
  await part(page, 'preset').last().click()
  expect(await asked(page, 'new/count', confirm)).toEqual(month)
  expect(await asked(page, 'new/count', () => part(page, 'tab').first().click())).toEqual({})
  await openSheet()
  expect(await asked(page, 'new/count', confirm)).toEqual(month)
  await shows(page, 'chosen-tab', '本月')
})

test.for([
  ['排队统计', /排队总单数\s*[1-9]/, '[data-test=back]'],
  ['运营报表', /营业额\s*[1-9]/, '.uni-page-head-btn'],
] as const)('%s opens with its read word, once for each visit', async ([name, figure, back], { page }) => {
  await openService(page, name)
  await part(page, 'password').waitFor()
  await page.keyboard.type('123456')
  await text(page, '密码错误').waitFor()

  await tap(page, '忘记密码？')
  await text(page, '获取验证码').waitFor()
  await part(page, 'password').waitFor({ state: 'hidden' })
  await goBack(page)
  await part(page, 'password').waitFor()
  await page.keyboard.type('888888')
  await page.locator('.card', { hasText: figure }).waitFor()
  await part(page, 'password').waitFor({ state: 'hidden' })

  await goBack(page)
  await tap(page, name)
  await part(page, 'password').waitFor()
  await page.locator(`${back}:visible`).first().click()
  await page.waitForURL(/preview/)
  await part(page, 'password').waitFor({ state: 'hidden' })
})

test('the consumption page draws odd figures, and a failed block leaves the others', async ({ page }) => {
  const data = (data: unknown) => ({ code: 200, data })
  await arm(page, [
    { path: 'pay/report/progress', answer: data({ profitRatio: 120 }) },
    { path: 'data/report/progress', answer: data({}) },
    { path: 'report/list', answer: data({ countList: [{ dataTime: '06-01', count: 7 }], sumList: ['06-01', '06-02'].map(dataTime => ({ dataTime, sumMoney: 0 })) }) },
    { path: 'report/area', answer: data(Array.from({ length: 12 }, (_, index) => ({ name: `城市${index}`, money: 12 - index }))) },
    { path: 'report/count', answer: { code: 500, msg: '系统繁忙' }, times: 1 },
  ])
  await openService(page, '消费一览')
  await shows(page, 'subsidy', '120%')
  await shows(page, 'row', /12\s*城市11/)
  expect(await part(page, 'medal').count()).toBe(3)
  await untilStill(page)
  const [[full, track], [knob]] = await part(page, 'fill').evaluateAll(fills => fills.map(fill => [fill, fill.parentElement!].map(part => part.getBoundingClientRect().width)))
  expect(knob).toBeGreaterThan(8)
  expect(full).toBeCloseTo(track - knob, 0)

  await part(page, 'point').first().click()
  await shows(page, 'value', '7')
  expect(await part(page, 'point').count()).toBe(3)
  expect(await page.locator('uni-page-body').innerHTML()).not.toContain('NaN')
  await part(page, 'failed').click()
  await shows(page, 'tile', /今日消费总笔数\s*[1-9]/)
})

test('a user applies as an agent at an open level, and finds the application', async ({ page }) => {
  await arm(page, [{ path: 'agent/config', answer: { code: 200, data: { cityState: 1, areaState: 0, townState: 1 } }, times: 1 }])
  await openService(page, '区域代理')
  await shows(page, 'level', '街道')
  expect((await part(page, 'level').allTextContents()).map(label => label.trim())).toEqual(['市代', '街道'])
  const applications: string[] = []
  page.on('request', request => request.url().endsWith('agent/apply') && applications.push(request.postData()!))
  const chooseRegion = async (...names: string[]) => {
    await part(page, 'choose-region').click()
    await part(page, 'region-tab').first().click()
    for (const name of names) {
      await untilStill(page)
      await part(page, 'region').filter({ hasText: name }).click()
    }
    await shows(page, 'choose-region', names.at(-1)!)
  }

  await tap(page, '街道')
  await chooseRegion('江苏省', '苏州市', '姑苏区')
  await part(page, 'submit').click() // not agreed yet
  await tap(page, '《区域代理服务协议》')
  await text(page, '一、代理资格').waitFor()
  await goBack(page)
  await part(page, 'submit').click()
  await text(page, '所选地区与代理等级不符').waitFor()

  await tap(page, '市代')
  await part(page, 'submit').click()
  await shows(page, 'choose-region', '请选择')
  await part(page, 'submit').click() // no region
  await tap(page, '申请记录')
  await part(page, 'application').first().filter({ hasText: /市代.*江苏省 苏州市.*待审核/s }).waitFor()
  await shows(page, 'application', /已拒绝\s*拒绝原因/)
  expect(applications.map(body => new URLSearchParams(body).get('agentLevel'))).toEqual(['4', '2'])
})

test('the credit score leads to its benefits and its rules', async ({ page }) => {
  await openService(page, '信用值')
  await shows(page, 'score', '86')
  await tap(page, '查看权益详情')
  await text(page, '获得免息授信额度').waitFor()
  await untilStill(page)
  await page.mouse.click(200, 80) // beside the sheet, which stays
  await untilStill(page)
  await part(page, 'close').click()
  await tap(page, '查看信用值规则')
  await text(page, '总结与建议').waitFor()
})
