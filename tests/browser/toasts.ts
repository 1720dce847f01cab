import type { Page } from 'playwright-core'

/** Notes every toast from now on: on a busy machine one can come and go between two looks at the screen. */
export async function recordToasts(page: Page) {
  const toasts = await page.evaluateHandle(() => {
    const texts: string[] = []
    new MutationObserver(() => {
      const text = document.querySelector('uni-toast')?.textContent?.trim()
      if (text && text !== texts.at(-1))
        texts.push(text)
    }).observe(document.body, { subtree: true, childList: true, characterData: true })
    return texts
  })
  return () => toasts.jsonValue()
}
