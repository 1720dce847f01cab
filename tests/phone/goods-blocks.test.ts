import { expect } from 'vitest'
import { test } from './phone'

test('keeps only the cards around the screen, however far one scrolls', async ({ start }) => {
  const phone = await start()
  const home = await phone.screen('pages/tabbar/index')
  const cards = home.locator('.goods-item.layout4')
  await cards.first().waitFor()
  const first = await cards.first().textContent()
  const place = await cards.first().evaluate(card => card.getBoundingClientRect().top)
  const scroll = (y: number) => home.evaluate(y => scrollTo(0, y), y)
  await expect.poll(async () => {
    await scroll(1e6)
    return home.evaluate(() => document.documentElement.scrollHeight)
  }, { timeout: 20_000 }).toBeGreaterThan(9000)
  await expect.poll(() => cards.allTextContents()).not.toContain(first)
  expect(await cards.count()).toBeGreaterThan(10)
  await scroll(place)
  await expect.poll(() => cards.allTextContents()).toContain(first)
})
