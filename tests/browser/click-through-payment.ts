import type { Page } from 'playwright-core'
import { text } from './steps'

const button = (page: Page, text: string) => page.locator('uni-button:visible', { hasText: text }).first()
const unchosenBalance = (page: Page) => page.locator('[data-test=pay-SYS][aria-checked=false]:visible').first()

async function enter(page: Page) {
  await page.locator('text=我已阅读并同意').click({ position: { x: 4, y: 4 } })
  await page.locator('input').first().fill('13800138000')
  await page.locator('input').nth(1).fill('demo123')
  await button(page, '登录').click()
}

/** What a shopper may see on their way, and what they do about it. The first that is there counts. */
const moves: [seen: (page: Page) => ReturnType<Page['locator']>, act: (page: Page) => Promise<unknown>][] = [
  [page => page.locator('.uni-modal__btn_primary'), page => page.locator('.uni-modal__btn_primary').click()],
  [page => page.locator('text=我已阅读并同意'), enter],
  [page => button(page, '重新支付'), page => button(page, '重新支付').click({ timeout: 1000 })],
  [page => page.locator('.sar-keyboard:visible').first(), page => page.keyboard.type('123456')],
  [page => page.locator('text=再试一次').first(), page => page.locator('text=再试一次').first().click()],
  [unchosenBalance, page => unchosenBalance(page).click({ timeout: 1000 })],
  [page => button(page, '去支付'), page => button(page, '去支付').click({ timeout: 1000 })],
  [page => text(page, '余额支付'), page => text(page, '余额支付').click({ timeout: 1000 })],
  [page => text(page, '立即付款'), page => text(page, '立即付款').click({ timeout: 1000 })],
]

/** Clicks through a purchase until it reaches a final page. */
export async function persevere(page: Page, end: RegExp) {
  for (let patience = 100; patience; patience--) {
    const arrived = end.exec(page.url())
    if (arrived)
      return arrived[0]
    for (const [seen, act] of moves) {
      if (await seen(page).isVisible()) {
        await act(page).catch(() => {}) // it has gone meanwhile
        break
      }
    }
    await page.waitForTimeout(150)
  }
  return `stuck at ${page.url()}`
}
