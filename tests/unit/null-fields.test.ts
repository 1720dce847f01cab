import type { AppConfig } from '@/common/api/layout'
import { expect, it, vi } from 'vitest'
import { getWineCellarStatistics } from '@/common/api/beer'
import { useRecord } from '@/common/hooks/use-load'
import { useInitStore, useShoppingCartStore, useUserStore } from '@/common/stores'
import { figureOf } from '@/common/utils/figures'
import { answer, phone } from './uni'

const layout = JSON.stringify([null, { text: '首页', link: null, icon: 'home' }])
const page = { pageId: 1, pageName: '首页', pageType: 1 }

it.each([
  ['bottomMenus', null, 0],
  ['bottomMenus', { layout, cssSelect: null, cssDefault: null, cssBg: null, cssClass: null }, 1],
  ['pages', null, 1],
  ['pages', [null, page], 1],
  ['start', null, 1],
  ['globalBg', null, 1],
])('the shop opens with %s %j in its configuration', async (field, value, tabs) => {
  answer('config/init', { code: 200, pages: [page], bottomMenus: { layout }, [field]: value })
  const init = useInitStore()
  init.setTabbarData(await init.getAppConfig() as AppConfig)
  expect(init.tabbarData).toHaveLength(tabs)
})

it('neither a gap among the accounts nor a list that is null takes the others away', async () => {
  phone.storage.set('token', 'x')
  const user = useUserStore()
  for (const data of [[null, { id: 1, isDefault: 'Y' }], null]) {
    answer('customer/api/account', { code: 200, data })
    await user.getAccountList()
  }
  expect(user.defaultAccount).toEqual({ id: 1, isDefault: 'Y' })
})

it('goods in the cart stay there though nobody says which store sells them', async () => {
  phone.storage.set('token', 'x')
  answer('basket/list', { code: 200, data: [{ store: null, baskets: [{ id: 1, basketCount: 2 }] }] })
  const cart = useShoppingCartStore()
  await cart.getCart()
  expect(cart.cartGoodsList).toEqual([{ store: {}, baskets: [{ id: 1, basketCount: 2 }] }])
})

it('a sum is unknown until the server has said that there is nothing to sum up', async () => {
  phone.storage.set('token', 'x')
  let respond!: (response: object) => void
  answer('statisticsJiujiao', () => new Promise(resolve => respond = resolve))
  const { record: totals } = useRecord(getWineCellarStatistics)
  expect(figureOf(totals.value, 'addMoney')).toBe('--')
  respond({ code: 200, data: null })
  await vi.waitUntil(() => totals.value)
  expect(figureOf(totals.value, 'addMoney')).toBe('0')
})
