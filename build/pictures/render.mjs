/* eslint-disable antfu/no-top-level-await -- a script, nobody imports it */
/**
 * Renders every drawing of this folder to the same place below src/static, two pixels for each unit.
 * Run `node build/pictures/render.mjs` after changing one; CHROMIUM_PATH names the browser if it isn't on PATH.
 */
import { execFileSync } from 'node:child_process'
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import process from 'node:process'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'

const drawings = fileURLToPath(new URL('.', import.meta.url))
const pictures = fileURLToPath(new URL('../../src/static/', import.meta.url))

const executablePath = process.env.CHROMIUM_PATH || execFileSync('which', ['chromium'], { encoding: 'utf8' }).trim()
const browser = await chromium.launch({ executablePath })
const page = await browser.newPage({ deviceScaleFactor: 2 })

for (const file of readdirSync(drawings, { recursive: true }).filter(file => file.endsWith('.svg'))) {
  await page.setContent(`<body style="margin: 0">${readFileSync(join(drawings, file), 'utf8')}`)
  await page.locator('svg').screenshot({ path: join(pictures, file.replace('.svg', '.png')), omitBackground: true })
}

await browser.close()
