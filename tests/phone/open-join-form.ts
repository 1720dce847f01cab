import type { startPhone } from './phone'
import { joinForm } from '../join-form'

export const route = 'pages/store/join/join'

export async function openForm(phone: Awaited<ReturnType<typeof startPhone>>, joinType: 1 | 2) {
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/store/join/type?joinType=${joinType}' })`)
  await (await phone.screen('pages/store/join/type')).click('text=实体门店')
  const page = await phone.screen(route)
  const form = joinForm(page)

  async function pickPlace(label: string) {
    await form.open(label)
    const map = await phone.screen('pages/store/map')
    const place = map.locator('[data-test=place]').first()
    const address = await place.locator('.text-weak').textContent()
    // In one go: on a busy machine the map takes its move to the place for the user's, and the list is replaced
    await place.evaluate((place: HTMLElement) => {
      place.click()
      document.querySelector<HTMLElement>('[data-test=confirm]')!.click()
    })
    await phone.screen(route)
    await form.row(label).getByText(address!.trim()).waitFor()
  }

  return { ...form, page, pickPlace }
}
