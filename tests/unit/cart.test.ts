import type { CartLine } from '@/common/api/cart'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { useLogin } from '@/common/hooks/use-login'
import { useShoppingCartStore, useUserStore } from '@/common/stores'
import { deliveryFor, isShort, settleIds, toggled } from '@/pages/tabbar/shoppingCart/settling'
import { answer, phone, reconnect } from './uni'

function line(id: number, { price = 10, stock = 9, count = 1, ...rest }: { price?: number, stock?: number, count?: number } & Partial<CartLine> = {}): CartLine {
  return { id, basketCount: count, prodId: id, productSku: { id, price, stock, skuCoverImg: '', productName: '', skuSpec: '' }, ...rest }
}

const store = { id: '1', name: '小店', type: 1, logo: '' }
const cartOf = (...lines: CartLine[]) => ({ code: 200, data: [{ store, baskets: lines }], invalid: [], productAll: lines.length })
const sentCounts = () => phone.requests.filter(({ method }) => method === 'PUT').map(({ url, data }) => `${url.split('/').pop()}: ${data}`)

/** Resolves when the test says so. */
function later<Value>() {
  let resolve!: (value: Value) => void
  const promise = new Promise<Value>(done => resolve = done)
  return { promise, resolve }
}

describe('settling', () => {
  it.each([
    [['2,5', '6'], '6'],
    [['2,6', '5,3'], '3'],
    [['2', '5'], '5'],
    [['2'], '2'],
    [['', undefined, '4'], undefined],
  ])('of lines delivered by %j starts with %s', (modes, code) => {
    expect(deliveryFor(modes.map((deliveryMode, id) => line(id, { deliveryMode })))).toBe(code)
  })

  it('orders what is in stock, and stops at what is not', () => {
    const lines = [line(1), line(2, { stock: 0 }), line(3, { stock: 2, count: 3 })]
    expect(settleIds(lines)).toEqual([1, 3])
    expect(lines.map(isShort)).toEqual([false, true, true])
  })

  it('ticks the lines that are missing or, when none is, none', () => {
    const [a, b, c] = [line(1), line(2), line(3)]
    const ticked = toggled(new Map([[1, a]]), [a, b])
    expect([...ticked.keys()]).toEqual([1, 2])
    expect([...toggled(ticked, [a, b]).keys()]).toEqual([])
    expect([...toggled(new Map([[1, a], [3, c]]), [a, b], true).keys()]).toEqual([3])
  })
})

describe('the cart', () => {
  beforeEach(() => {
    vi.useFakeTimers()
    phone.storage.set('token', 'mine')
    return () => void vi.useRealTimers()
  })

  async function cartWith(...lines: CartLine[]) {
    answer('basket/list', cartOf(...lines))
    answer('basket/1', { code: 200 })
    const cart = useShoppingCartStore()
    await cart.getCart()
    return cart
  }

  it.each([
    ['has its ticks again after an expired login', line(1), [1]],
    ['takes none over from another user\'s', line(2), []],
  ])('%s', async (_, next, ticked) => {
    const cart = await cartWith(line(1))
    cart.setCartCheckMap(new Map([[1, line(1)]]))
    useUserStore().endLogin()
    expect(cart.cartLines).toEqual([])
    answer('basket/list', cartOf(next))
    answer('customer/api/info', { code: 200, userId: '7' })
    await useLogin().login('new')
    await vi.waitFor(() => expect(cart.isKnown).toBe(true))
    expect([...cart.cartCheckMap.keys()]).toEqual(ticked)
  })

  it.each([
    [[line(1, { price: 3, count: 2, formJson: '{"subFormDto":{"totalPrice":12.5}}' })], 18.5],
    [[line(1, { price: 0.1 }), line(2, { price: 0.2 })], 0.3],
    [[line(1, { price: 1.1, count: 3, formJson: '{broken' })], 3.3],
    [[], 0],
    [[line(1), { ...line(2), productSku: null } as unknown as CartLine], undefined], // a missing price is not 0
  ])('sums up %#', async (lines, total) => {
    const cart = await cartWith(...lines)
    cart.setCartCheckMap(toggled(new Map(), cart.cartLines))
    expect(cart.checkGoodsMoneyTotal).toBe(total)
  })

  it('keeps its ticks when it is loaded anew, but not when the app starts again', async () => {
    const cart = await cartWith(line(1), line(2), line(3))
    cart.setCartCheckMap(toggled(new Map(), cart.cartLines.slice(0, 2)))
    answer('basket/list', cartOf(line(1, { count: 5 }), line(3)))
    await cart.getCart()
    expect([...cart.cartCheckMap.keys()]).toEqual([1])
    expect(cart.checkGoodsMoneyTotal).toBe(50)

    cart.$dispose()
    delete (cart as any)._p.state.value.shoppingCart
    const restarted = useShoppingCartStore()
    await restarted.getCart()
    expect(restarted.cartCheckMap.size).toBe(0)
  })

  it('comes with the network, unless somebody has asked for it meanwhile', async () => {
    const cart = useShoppingCartStore()
    await cart.getCart()
    expect([cart.isKnown, cart.failure]).toEqual([false, '网络连接不太顺畅'])
    answer('basket/list', cartOf(line(1)))
    reconnect()
    await vi.advanceTimersByTimeAsync(1000)
    expect([cart.isKnown, cart.failure, phone.requests.length]).toEqual([true, '', 2])

    phone.answers.length = 0
    await cart.getCart()
    answer('basket/list', cartOf(line(1)))
    await cart.getCart()
    reconnect()
    await vi.advanceTimersByTimeAsync(1000)
    expect(phone.requests).toHaveLength(4)
  })

  it('sends quick taps as one', async () => {
    const cart = await cartWith(line(1), line(2))
    answer('basket/2', { code: 200 })
    for (const count of [2, 3, 4]) {
      cart.changeCount(1, count)
      await vi.advanceTimersByTimeAsync(300)
    }
    cart.changeCount(2, 7)
    await vi.advanceTimersByTimeAsync(400)
    expect(sentCounts()).toEqual(['1: basketCount=4', '2: basketCount=7'])
  })

  it('sends the last count after a slow one, and shows no other meanwhile', async () => {
    const cart = await cartWith(line(1))
    const slow = later<object>()
    answer('basket/1', () => slow.promise)
    cart.changeCount(1, 2)
    await vi.advanceTimersByTimeAsync(400)
    cart.changeCount(1, 5)
    await cart.getCart() // the server still says 1
    expect(cart.cartLines[0].basketCount).toBe(5)
    const saved = cart.saveCounts()
    answer('basket/1', { code: 200 })
    answer('basket/list', cartOf(line(1, { count: 5 })))
    slow.resolve({ code: 200 })
    await saved
    expect(sentCounts()).toEqual(['1: basketCount=2', '1: basketCount=5'])
  })

  it('goes back to the server\'s count when it refuses', async () => {
    const cart = await cartWith(line(1, { count: 3 }))
    answer('basket/1', { code: 500, msg: '库存不足' })
    answer('basket/list', () => Promise.reject(new Error('request:fail')))
    cart.changeCount(1, 9)
    await expect(cart.saveCounts()).rejects.toMatchObject({ msg: '库存不足' })
    await vi.advanceTimersByTimeAsync(0)
    expect(cart.cartLines[0].basketCount).toBe(3)
    await cart.saveCounts()
    expect(sentCounts()).toHaveLength(1)
  })

  it('sends a lost count only once, and shows the server\'s again', async () => {
    const cart = await cartWith(line(1))
    answer('basket/1', () => Promise.reject(new Error('request:fail')))
    cart.changeCount(1, 2)
    await vi.advanceTimersByTimeAsync(60_000)
    expect(sentCounts()).toEqual(['1: basketCount=2'])
    expect(cart.cartLines[0].basketCount).toBe(1)
  })

  it.each([
    ['a lost line', () => Promise.reject(new Error('request:fail')), 1],
    ['a server in trouble', { code: 500, msg: '' }, 1],
    ['an expired login', { code: 401, msg: '' }, 0],
    ['an answer without a list', { code: 200, productAll: 4 }, 0],
  ])('after %s holds %#', async (_, reply, held) => {
    const cart = await cartWith(line(1))
    answer('basket/list', reply)
    await cart.getCart()
    expect([cart.cartLines.length, cart.cartProductAll]).toEqual([held, held])
  })

  it('ignores a response that a later one has overtaken', async () => {
    const cart = await cartWith(line(1))
    const slow = later<object>()
    answer('basket/list', () => slow.promise)
    const first = cart.getCart()
    answer('basket/list', cartOf(line(2)))
    await cart.getCart()
    slow.resolve(cartOf(line(1)))
    await first
    expect(cart.cartLines.map(({ id }) => id)).toEqual([2])
  })
})
