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
    await map.locator('[data-test=place]').first().click()
    await map.click('[data-test=confirm]')
    await phone.screen(route)
  }

  return { ...form, page, pickPlace }
}
