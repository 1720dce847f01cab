import type { Page } from 'playwright-core'

/** Today may have no time left. The first of the demo's staff works every day. */
export const chooseTomorrow = (page: Page) => page.locator('[data-test=day]:visible').nth(1).click()
