import type { Page } from 'playwright-core'

export const byTest = (page: Page, name: string) => page.locator(`[data-test="${name}"]:visible`)
export const text = (page: Page, words: string) => page.locator(`text=${words} >> visible=true`).first()
export const fill = (page: Page, name: string, value: string) => byTest(page, name).locator('input').fill(value)
export const confirmDialog = (page: Page) => page.locator('.uni-modal__btn_primary').click()

/** Opens a picker by what it shows, and takes its first option. */
export async function pickFirst(page: Page, shown: string) {
  await byTest(page, 'picker-field').filter({ hasText: shown }).click()
  await page.locator('.sar-popout:visible uni-button', { hasText: '确定' }).click()
  await page.locator('.sar-popout:visible').waitFor({ state: 'detached' })
}

export async function submitWithPassword(page: Page, password = '123456') {
  await byTest(page, 'submit').click()
  await byTest(page, 'password').waitFor()
  await page.keyboard.type(password)
}

/** A field tells the page of what was typed a moment later; what the page shows of it says that it has. */
export async function typeAmount(page: Page, amount: string, arrival?: string) {
  await fill(page, 'amount', amount)
  if (arrival)
    await byTest(page, 'arrival').filter({ hasText: arrival }).waitFor()
}
