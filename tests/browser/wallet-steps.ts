import type { Page } from 'playwright-core'
import { part } from './steps'

export const fill = (page: Page, name: string, value: string) => part(page, name).locator('input').fill(value)

/** Opens a picker by what it shows, and takes its first option. */
export async function pickFirst(page: Page, shown: string) {
  await part(page, 'picker-field').filter({ hasText: shown }).click()
  await page.locator('.sar-popup:visible uni-button', { hasText: '确认' }).click()
  await page.locator('.sar-popup:visible').waitFor({ state: 'detached' })
}

export async function submitWithPassword(page: Page, password = '123456') {
  await part(page, 'submit').click()
  await part(page, 'password').waitFor()
  await page.keyboard.type(password)
}

/** A field tells the page of what was typed a moment later; what the page shows of it says that it has. */
export async function typeAmount(page: Page, amount: string, arrival?: string) {
  await fill(page, 'amount', amount)
  if (arrival)
    await part(page, 'arrival').filter({ hasText: arrival }).waitFor()
}
