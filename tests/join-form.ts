import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'

/** What an applicant does on the forms for opening a store. */
export function joinForm(page: Page) {
  const row = (label: string) => page.locator(`[data-row="${label}"]:visible`)
  const tap = (text: string) => page.getByText(text, { exact: true }).locator('visible=true').last().click()
  const open = (label: string) => row(label).locator('[data-test=chosen]').click()

  /** A sheet that is leaving still takes taps. */
  const sheetGone = () => page.locator('.sar-overlay:visible').first().waitFor({ state: 'hidden' })

  return {
    row,
    tap,
    open,
    valueOf: (label: string) => row(label).locator('input').inputValue(),

    async atStep(name: string) {
      await page.locator('[data-test=current-step]:visible', { hasText: name }).waitFor()
      // A new step scrolls to its top for 30 frames, which takes the page away from under a tap
      await page.evaluate(() => new Promise<void>((done) => {
        let frames = 0
        const count = () => ++frames > 35 ? done() : void requestAnimationFrame(count)
        count()
      }))
    },

    /** Types faster than the runtime reports it, and leaves the field at once. */
    async fill(values: Record<string, string>) {
      for (const [label, value] of Object.entries(values)) {
        await row(label).locator('input').evaluate((field: HTMLInputElement, value) => {
          field.focus()
          for (const typed of [value.slice(0, -1), value]) {
            field.value = typed
            field.dispatchEvent(new InputEvent('input', { bubbles: true }))
          }
          field.blur()
        }, value)
      }
    },

    /** Takes the option that the wheel opens on, or turns it to a neighbour. */
    async select(label: string, neighbour?: string) {
      await row(label).locator('[data-test=picker-field]').first().click()
      if (neighbour) {
        const option = page.locator('uni-picker-view:visible').getByText(neighbour)
        await page.getByText('确认', { exact: true }).locator('visible=true').click({ trial: true }) // the sheet has come to rest
        await option.click({ force: true })
        const top = async (part: Locator) => (await part.boundingBox())!.y
        const indicator = page.locator('.uni-picker-view-indicator:visible').first()
        await expect.poll(async () => Math.abs(await top(option) - await top(indicator))).toBeLessThan(1) // WebKit scrolls to whole pixels
      }
      await tap('确认')
      await sheetGone()
    },

    async region(label: string, ...names: string[]) {
      await open(label)
      for (const name of names)
        await page.locator('[data-test=region]:visible').getByText(name, { exact: true }).click()
      await sheetGone()
    },
  }
}
