/*
 * Opens the queue page behind its payment password, checks which days its chart shows before and
 * after scrolling, and then logs in to the data panel. At the end it searches the phone's storage
 * and log for both passwords, so that check has to stay behind both entries.
 */
import { expect } from 'vitest'
import { untilStill } from '../screen'
import { test } from './phone'

test('a chart opens at its newest day, scrolls to earlier ones and tells a tapped value; no secret stays on the phone', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  // Eight days with the values 31 to 38. The seventh, 2025-06-07, has index 6 and so 31 + 6 = 37,
  // the value expected after the tap.
  const dayList = Array.from({ length: 8 }, (_, index) => ({ payTime: `2025-06-0${index + 1} 00:00:00`, id: 31 + index }))
  await phone.arm([{ path: 'line/up/statistics', answer: { code: 200, data: { dayList } } }])
  phone.run(`uni.navigateTo({ url: '/pages/charts/queue' })`)
  const queue = await phone.screen('pages/charts/queue')
  await queue.bringToFront()
  await queue.locator('[data-test=password]').waitFor()
  for (const digit of '888888')
    await queue.locator('.sar-keyboard').getByText(digit, { exact: true }).click()
  await queue.locator('[data-test=password]').waitFor({ state: 'hidden' })
  await untilStill(queue)

  const chart = queue.locator('[data-test=chart]').first()
  // Lists the days whose points lie fully inside the scroller, with one pixel of tolerance at
  // either side for rounding. The last five characters of 2025-06-07 give 06-07.
  const daysInView = () => chart.locator('.chart-scroller').evaluate((scroller) => {
    const { left, right } = scroller.getBoundingClientRect()
    return [...scroller.querySelectorAll('[data-test=point]')]
      .filter(point => point.getBoundingClientRect().left > left - 1 && point.getBoundingClientRect().right < right + 1)
      .map(point => point.textContent!.trim().slice(-5))
  })
  expect(await daysInView()).toEqual(['06-06', '06-07', '06-08'])
  expect(await chart.textContent()).toMatch(/^\s*40\s*30\s*20\s*10\s*0/) // the axis
  await chart.getByText('2025-06-07').click()
  await chart.locator('[data-test=value]', { hasText: '37' }).waitFor()
  // Wheel events go to whatever lies under the pointer, so it has to be over the chart first.
  await chart.hover()
  await queue.mouse.wheel(-2000, 0)
  await expect.poll(daysInView, { timeout: 10_000 }).toEqual(['06-01', '06-02', '06-03'])

  // The panel's session is a cookie, which a phone has to keep and send by itself
  phone.run(`uni.redirectTo({ url: '/pages/dataPanel/index' })`)
  const panel = await phone.screen('pages/dataPanel/index')
  await panel.bringToFront()
  await panel.locator('[data-test=username] input').fill('admin')
  await panel.locator('[data-test=panel-password] input').fill('panel123')
  await panel.locator('[data-test=submit]').click()
  await panel.locator('[data-test=平台总流水]', { hasText: /\d{7}/ }).waitFor()
  // The word boundaries keep a longer number that happens to contain 888888 from failing this.
  expect(JSON.stringify([[...phone.storage], phone.log])).not.toMatch(/\b888888\b|panel123/)
})
