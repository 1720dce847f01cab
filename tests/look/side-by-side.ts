import type { Browser, Page } from 'playwright-core'
import { phoneScreen } from '../chromium'
import { atRest } from './at-rest'

export interface Shot { caption: string, png: string }

const perPicture = 5

export async function takeShot(page: Page, caption: string): Promise<Shot> {
  return { caption, png: (await page.screenshot({ scale: 'css' })).toString('base64') }
}

/** Writes the shots to dist/look/<name>-1.png, -2.png …, and gives the paths. */
export async function writeShots(browser: Browser, shots: Shot[], name: string) {
  const sheet = await browser.newPage()
  const paths: string[] = []
  for (let first = 0; first < shots.length; first += perPicture) {
    const figures = shots.slice(first, first + perPicture).map(({ caption, png }) =>
      `<figure><figcaption>${caption.replace(/&/g, '&amp;').replace(/</g, '&lt;')}</figcaption><img src="data:image/png;base64,${png}"></figure>`)
    await sheet.setContent(`<style>
      body { display: inline-flex; gap: 10px; margin: 0; background: #333; color: #fff; font: 13px/24px sans-serif }
      figure { margin: 0 }
      figcaption { width: ${phoneScreen.viewport.width}px; height: 24px; overflow: hidden; white-space: nowrap }
      img { display: block }
    </style>${figures.join('')}`)
    const path = `dist/look/${name}-${paths.length + 1}.png`
    await sheet.locator('body').screenshot({ path })
    paths.push(path)
  }
  await sheet.close()
  return paths
}

/**
 * For screens that are reached by taps, in a throw-away browser or phone test:
 *
 *     const look = sideBySide('wallet')
 *     await look(page, 'before')
 *     await page.click('text=转账')
 *     await look(page, 'the sheet') // both are in dist/look/wallet-1.png, even if the test fails later
 */
export function sideBySide(name: string) {
  const shots: Shot[] = []
  return async (page: Page, caption = '') => {
    await atRest(page)
    shots.push(await takeShot(page, caption))
    await writeShots(page.context().browser()!, shots, name)
  }
}
