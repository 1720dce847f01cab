import type { Page } from 'playwright-core'
import { classesOn, dayFromNow, staff } from '../demo/booking/services'

/** Chooses tomorrow, and someone who works then. Gives the name. */
export async function chooseTomorrow(page: Page) {
  const { staffNickname } = staff.find(member => classesOn(member, dayFromNow(1)).length)!
  await page.locator('[data-test=day]:visible').nth(1).click()
  await page.locator('[data-test=staff]:visible', { hasText: staffNickname }).click()
  return staffNickname
}
