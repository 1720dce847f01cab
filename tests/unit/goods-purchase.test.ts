/*
 * Plays through buying goods that may take part in a group buy, from loading to the URL of the
 * order page. useGoods() loads the goods, useSpecification() follows its specifications and
 * fetches the activity of each, and usePurchase() joins both into the sheet with its price and
 * confirmation. Tests delay, drop or replace answers in between, because activities arrive later
 * than the goods. The result is read from the last call of uni.navigateTo.
 */
import type { GoodsQuery } from '@/pages/classify/goods/info/use-purchase'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { useGoods } from '@/pages/classify/goods/info/use-goods'
import { usePurchase } from '@/pages/classify/goods/info/use-purchase'
import { useSpecification } from '@/pages/classify/goods/info/use-specification'
import { answer, phone } from './uni'

const values = [{ id: 11, name: '拼团装' }, { id: 12, name: '单买装' }]
/**
 * skuKey refers to the ids in values, and only the first of these gets the group price, 33 instead
 * of 40.
 */
const skus = [{ id: 1, skuKey: '11', price: 40, stock: 9 }, { id: 2, skuKey: '12', price: 30, stock: 9 }]
const group = { type: 2, groupPrice: 33, groupOldPrice: 40, groupStock: 5, groupListTotal: 1, groupList: [] }

/**
 * Five milliseconds let simulated responses and the watchers behind them finish; they are not
 * awaited by load() or confirm().
 */
const settle = () => new Promise(done => setTimeout(done, 5))

async function openGoods(query: Partial<GoodsQuery> = {}) {
  // The composables run in one scope and in this order, since each takes the results of those
  // before it. Loading starts only when all are connected.
  return effectScope().run(async () => {
    const source = useGoods({ id: '7' })
    const specification = useSpecification(source.specifications, query)
    const purchase = usePurchase(query, source, specification)
    await source.load()
    await settle()
    return { source, specification, purchase }
  })!
}

/** The URL of the page that was opened last. */
function opened() {
  // Everything read from a query string is text, which is why the tests expect '1' and not 1.
  const [{ url }] = vi.mocked(uni.navigateTo).mock.lastCall!
  const [path, query] = url.split('?')
  return { page: path.split('/').pop(), ...Object.fromEntries(new URLSearchParams(query)) }
}

// The usual state: a logged-in shopper and goods whose first specification has a group buy. Tests
// replace single answers afterwards.
beforeEach(async () => {
  phone.storage.set('token', 'mine')
  answer('api/form/get', { code: 200 })
  answer('coupon/queryProduct', { code: 200, data: [] })
  answer('product/info', { code: 200, data: { id: '7', state: 3, type: 1, price: 40, deliveryMode: '2,6', storeType: 1, minimumPurchaseQty: 0 } })
  answer('product/skus', { code: 200, data: { id: '7', productSkus: [{ id: 1, name: '规格', productSkuValues: values }], productSkuSpecifications: skus } })
  answer('sku/info/1', { code: 200, data: group })
  answer('sku/info/2', { code: 200 })
})

it.each([
  ['together', 'buy', 1, { page: 'previewGroupOrder', skuId: '1' }],
  ['alone, at once', 'buyAlone', 1, { page: 'previewOrder', skuId: '1' }],
  ['never into the cart', 'cart', 1, { page: 'previewOrder', skuId: '1' }],
  ['a specification that takes no part', 'buy', 2, { page: 'previewOrder', skuId: '2' }],
  ['alone, a specification that takes no part', 'buyAlone', 2, { page: 'previewOrder', skuId: '2' }],
] as const)('buys goods of a group buy: %s', async (_, purpose, sku, expected) => {
  const { specification, purchase } = await openGoods()
  specification.select(skus[sku - 1] as any)
  await settle()
  purchase.open(purpose)
  purchase.confirm()
  await settle()
  // deliveryMode 2,6 leads to receivingType 6, and a minimum quantity of 0 still buys one piece.
  expect(opened()).toEqual({ type: '1', qty: '1', receivingType: '6', storeType: '1', ...expected })
})

it('stops when the tap has waited for another price or way of buying than the sheet has shown', async () => {
  let respond = () => {}
  // Holds back the activity, so the sheet opens with the plain price of 40.
  answer('sku/info/1', () => new Promise(resolve => respond = () => resolve({ code: 200, data: group })))
  const { purchase } = await openGoods()
  purchase.open('buy')
  await settle()
  expect(purchase.price.value.price).toBe(40)
  // This tap has to wait for the activity. When that brings 33 and a group buy, the shopper has
  // agreed to something else, so the sheet stays open with a message and a second tap is needed.
  purchase.confirm()
  respond()
  await settle()
  expect([purchase.isOpen.value, purchase.price.value.price, phone.toasts.length]).toEqual([true, 33, 1])
  expect(uni.navigateTo).not.toHaveBeenCalled()
  purchase.confirm()
  await settle()
  expect(opened()).toMatchObject({ page: 'previewGroupOrder' })
})

it('keeps the star that the shopper has just set, whatever an earlier request says', async () => {
  const { source } = await openGoods()
  // Deliberately not awaited: the star is set while the request is still under way, and its answer
  // knows nothing of the star.
  const loading = source.load()
  source.setCollected(1)
  await loading
  expect(source.goods.value?.hasCollected).toBe(1)
})

it('asks again for specifications that were lost, and opens with them', async () => {
  const data = { id: '7', productSkus: [], productSkuSpecifications: skus }
  let asked = 0
  // The first two requests fail, one from opening the page and one from opening the sheet. The
  // third succeeds, and no further message is shown.
  answer('product/skus', () => ++asked > 2 ? { code: 200, data } : Promise.reject(new Error('request:fail')))
  const { purchase } = await openGoods()
  purchase.open('buy')
  await settle()
  expect([asked, purchase.isOpen.value, phone.toasts.length]).toEqual([2, false, 1])
  purchase.open('buy')
  await settle()
  expect([asked, purchase.isOpen.value, phone.toasts.length]).toEqual([3, true, 1])
})

it('joins a group once', async () => {
  const { specification, purchase } = await openGoods({ skuId: '1', traceId: 'x', sid: '5' })
  specification.select(skus[1] as any)
  await settle()
  // The second specification takes no part in the group buy. Joining therefore returns to the
  // first, as the skuId in the URL shows.
  purchase.join('T1')
  await settle()
  purchase.confirm()
  await settle()
  expect(opened()).toMatchObject({ page: 'previewGroupOrder', skuId: '1', groupCode: 'T1', isTrace: '1', bsid: '5' })

  purchase.join('T2')
  // The ticks let watchers see the sheet open and close as two changes; within one tick they would
  // cancel out. Closing it must make the purchase forget group T2, or the next ordinary purchase
  // would join it.
  await nextTick()
  purchase.isOpen.value = false
  await nextTick()
  purchase.open('buy')
  // Moves the clock on, because a second confirmation soon after the first would be taken for a
  // double tap.
  vi.setSystemTime(Date.now() + 2000) // double taps are over
  purchase.confirm()
  vi.useRealTimers()
  await settle()
  expect(opened()).not.toHaveProperty('groupCode')
})

it('keeps the activity of one specification away from another, whichever response comes last', async () => {
  answer('sku/info/1', async () => {
    // The activity of the first specification arrives after the second has been selected. It may
    // still be offered, marked as not chosen, but must not give the second its price of 9.
    await new Promise(done => setTimeout(done, 40))
    return { code: 200, data: { type: 1, flashSalePrice: 9, flashSaleStock: 1 } }
  })
  const { specification } = await openGoods()
  specification.select(skus[1] as any)
  await new Promise(done => setTimeout(done, 60))
  expect(specification.skuFor('inGroup')).toMatchObject({ id: 2, price: 30, stock: 9 })
  expect(specification.offer.value).toMatchObject({ isChosen: false, sku: { id: 1 } })
})

it('an activity that has ended meanwhile is gone when the goods is shown again', async () => {
  const { source, specification } = await openGoods()
  expect(specification.skuFor('inGroup')?.price).toBe(33)
  // The reload has to ask for the activity again instead of keeping the earlier answer, so the
  // price returns from 33 to 40.
  answer('sku/info/1', { code: 200 })
  await source.load()
  await settle()
  expect(specification.skuFor('inGroup')?.price).toBe(40)
})

// A failed request says nothing about the goods, so the loaded record stays without any trouble
// being shown. An answer with state 4 is a statement by the server and replaces it.
it('a reload that fails leaves the goods on screen, a goods taken off sale does not stay', async () => {
  const { source } = await openGoods()
  answer('product/info', () => Promise.reject(new Error('request:fail')))
  await source.load()
  expect([source.goods.value?.id, source.trouble.value]).toEqual(['7', undefined])
  answer('product/info', { code: 200, data: { state: 4 } })
  await source.load()
  expect(source.trouble.value?.kind).toBe('offSale')
})
