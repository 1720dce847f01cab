/*
 * Runs the shop's rules for choosing a specification, correcting a quantity, pricing, wholesale
 * tiers and delivery on small literal goods, and compares whole results. Most tests are tables
 * whose rows hold the inputs first and the expected results last. The choice tests share `shirt`
 * with two groups of values and `cup` with one, while the others build specifications with `sku`,
 * so expected sums often rest on its defaults. Refusals are compared by translation key, which the
 * tables give without their `classify.` prefix.
 */
import type { Goods, GoodsSku, GoodsSkuData, WholesaleRule } from '@/common/api/goods'
import { describe, expect, it } from 'vitest'
import * as rules from '@/common/goods'
import { withCodes } from '@/common/utils/code'

/**
 * A specification costs 10 and has 5 in stock unless `more` differs. The spread comes last, so
 * even an explicit `price: undefined` replaces the default, which the test of a missing total
 * relies on.
 */
const sku = (id: number, skuKey: string, more: Partial<GoodsSku> = {}): GoodsSku => ({ id, skuKey, skuSpec: '', price: 10, stock: 5, ...more })

/**
 * A `skuKey` joins one value id of each group, in the order of the groups. 11/22 exists with no
 * stock and 12/21 doesn't exist at all, so the tests can tell a sold-out combination from one the
 * shop lacks.
 */
const shirt: GoodsSkuData = {
  id: 1,
  productSkus: [
    { id: 1, name: '颜色', productSkuValues: [{ id: 11, name: '黑' }, { id: 12, name: '白' }] },
    { id: 2, name: '尺码', productSkuValues: [{ id: 21, name: 'M' }, { id: 22, name: 'L' }] },
  ],
  productSkuSpecifications: [sku(1, '11/21'), sku(2, '11/22', { stock: 0 }), sku(3, '12/22')],
}
/**
 * Shares its group object with `shirt`, so a test that changed one goods in place would change the
 * other too.
 */
const cup: GoodsSkuData = { id: 2, productSkus: [shirt.productSkus[0]], productSkuSpecifications: [sku(4, '11'), sku(5, '12')] }

describe('specifications', () => {
  // Columns: label, goods, id asked for, expected choice, id of the specification it leads to. In
  // the last row 11/21 is cut away, which leaves 11/22 without stock, so the start has to move on
  // to 12/22.
  it.each([
    ['the first values', shirt, undefined, ['11', '21'], 1],
    ['the values of the specification asked for', shirt, 3, ['12', '22'], 3],
    ['its id may come as a text', shirt, '3', ['12', '22'], 3],
    ['nothing for one that the goods lacks', shirt, 99, ['', ''], undefined],
    ['one group', cup, undefined, ['11'], 4],
    ['something to buy, when the first values don\'t go together', { ...shirt, productSkuSpecifications: shirt.productSkuSpecifications.slice(1) }, undefined, ['12', '22'], 3],
  ])('start with %s', (_, data, asked, choice, found) => {
    expect(rules.initialChoice(data, asked)).toEqual(choice)
    // Looks up the expected choice, not the one just computed, so a mistake in either function
    // shows up by itself.
    expect(rules.chosenSku(data, choice)?.id).toBe(found)
  })

  it('name nothing while a group is open, nor in a combination that the shop lacks', () => {
    expect(rules.chosenSku(shirt, ['12', ''])).toBeUndefined()
    // Replacing the first group's value turns 11/21 into 12/21, a pair with no specification. The
    // new value comes as a number although a choice holds texts.
    expect(rules.chosenSku(shirt, rules.choose(['11', '21'], 0, 12))).toBeUndefined()
  })

  it('tell of each value what it leads to', () => {
    // Each value is judged with the other group's choice kept. Beside 21, value 12 would give
    // 12/21, so it gets no entry at all, whereas 22 beside 11 finds 11/22 with stock 0 and is
    // reported as sold out.
    expect(rules.valueStates(shirt, ['11', '21'])).toEqual([{ 11: 'onSale' }, { 21: 'onSale', 22: 'soldOut' }])
    expect(rules.valueStates(shirt, ['12', '21'])).toEqual([{ 11: 'onSale' }, { 22: 'onSale' }])
    // With both groups open, one combination that can be bought is enough: 22 is on sale through
    // 12/22 although 11/22 has run out.
    expect(rules.valueStates(shirt, ['', ''])).toEqual([{ 11: 'onSale', 12: 'onSale' }, { 21: 'onSale', 22: 'onSale' }])
  })
})

describe('quantities', () => {
  const of = (stock: number) => sku(1, '', { stock })

  // Columns: wanted, least, specification, limit, corrected quantity, refusal. A limit of 0 sets
  // no limit, so 50 of 10 falls to the stock. Fractions are cut (2.7 gives 2) and too small a
  // number rises to the least without a refusal. Without a specification the 7 stays, but is
  // refused.
  it.each([
    [0, 2, of(10), 0, 2, undefined],
    [50, 2, of(10), 0, 10, '商品库存不足'],
    [2.7, 1, of(10), 0, 2, undefined],
    [-3, 1, of(10), 0, 1, undefined],
    [7, 1, undefined, 0, 7, '请选择商品规格'],
    [3, 1, of(3), 3, 3, undefined],
    [4, 1, of(3), 3, 3, '数量超出范围'], // the limit comes before the stock
    [4, 1, of(2), 3, 2, '数量超出范围'],
    [3, 1, of(2), 3, 2, '商品库存不足'],
    [3, 1, of(3), '0', 3, undefined],
    [4, 1, of(9), '3', 3, '数量超出范围'],
  ])('asked for %s pieces, at least %s, of %o, at most %s', (wanted, least, sku, limit, quantity, refusal) => {
    // `refusal &&` keeps an expected `undefined` as it is instead of turning it into a key that
    // ends in "undefined".
    expect(rules.correctQuantity(wanted, least, sku, limit)).toEqual({ quantity, refusal: refusal && `classify.${refusal}` })
  })

  it('nobody buys less than one piece, or less than the goods asks for', () => {
    expect([undefined, 0, 3].map(minimumPurchaseQty => rules.leastQuantity({ minimumPurchaseQty } as Goods))).toEqual([1, 1, 3])
    // The negation turns refusals into "may be bought". For 3 pieces a stock of 2 is too little
    // and exactly 3 is enough.
    expect([undefined, of(0), of(2), of(3)].map(sku => !rules.refusalOfPurchase(sku, 3))).toEqual([false, false, false, true])
  })
})

describe('prices', () => {
  const levels = [{ levelName: '黄金', levelPrice: 88.5 }]
  // The level prices travel as JSON text inside the activity, and the rules return them parsed,
  // which is why the same `levels` array is expected back.
  const goods = { price: 100, priceScribing: 0, activity: { reduction: JSON.stringify(levels) } }

  // A member sees the normal price struck out. Anyone else gets `priceScribing` passed through, be
  // it 0 or undefined. Text that doesn't parse counts as no levels and must not throw.
  it.each([
    ['a member of the level', goods, '黄金', { price: 88.5, struck: 100, reason: '黄金', levels }],
    ['any other', goods, '普通', { price: 100, struck: 0, levels }],
    ['a goods whose terms cannot be read', { ...goods, activity: { reduction: '[{' } }, '黄金', { price: 100, struck: 0, levels: [] }],
    ['a goods that never cost more', { price: 100 }, '', { price: 100, struck: undefined, levels: [] }],
  ])('for %s', (_, goods, level, shown) => {
    expect(rules.memberPrice(goods, level)).toEqual(shown)
  })

  // The goods cost 100 and the buyer is of level 黄金 in all rows. The 88.5 applies just where the
  // specification also costs 100; at 180, or under an activity of type 1, the specification's own
  // two prices are shown.
  it.each([
    ['a member, where the specification costs as much as the goods', { price: 100 }, {}, { price: 88.5, struck: 100, reason: '黄金', levels }],
    ['the own price of a dearer specification, without those of members', { price: 180, priceScribing: 200 }, {}, { price: 180, struck: 200 }],
    ['an activity', { price: 60, priceScribing: 100 }, { type: 1 }, { price: 60, struck: 100 }],
  ])('the page shows %s', (_, chosen, activity, shown) => {
    expect(rules.shownPrice(goods as unknown as Goods, sku(1, '', chosen), withCodes(activity), '黄金')).toEqual(shown)
  })

  it('the page shows the range of a wholesale goods, if it has one', () => {
    const tiers = { ...goods, hasWholesalePricing: 1, priceMinimum: 50, priceMaximum: 90 } as unknown as Goods
    expect(rules.shownPrice(tiers, sku(1, ''))).toEqual({ price: 50, upTo: 90 })
    // Without a minimum there is no range to show, so the price of the specification, 95, takes
    // its place.
    expect(rules.shownPrice({ ...tiers, priceMinimum: undefined }, sku(1, '', { price: 95 }))).toMatchObject({ price: 95 })
  })

  // Stocks of 2 and 3 differ from the default 5, so each result reveals whose stock was taken.
  const flash = { type: 1, flashSalePrice: 6, flashSaleOldPrice: 10, flashSaleStock: 2 }
  const group = { type: 2, groupPrice: 7, groupOldPrice: 9.5, groupStock: 3 }

  it.each([
    ['in a flash sale', flash, 'alone', { price: 6, stock: 2, priceScribing: 10 }],
    ['bought in a group', group, 'inGroup', { price: 7, stock: 3, priceScribing: 9.5 }],
    ['of a group buy, bought alone', group, 'alone', { price: 9.5, stock: 5 }],
    ['without an activity', undefined, 'inGroup', { price: 10, stock: 5 }],
    ['whose activity is over', {}, 'inGroup', { price: 10, stock: 5 }],
  ] as const)('of a specification %s', (_, activity, way, expected) => {
    // `undefined` is passed on unwrapped, while `{}` becomes an activity without a type; both
    // leave price and stock alone. A group goods bought alone costs the old group price 9.5, not
    // 10, and keeps its own stock.
    expect(rules.underActivity(sku(1, ''), activity && withCodes(activity), way)).toMatchObject(expected)
  })
})

describe('wholesale', () => {
  // `steps(50)` gives 10 to 49 pieces at 9 and 50 or more at 8. A maximum of '0', as text, means
  // that the tier has no end.
  const steps = (second: number): WholesaleRule[] => [{ minimum: 10, maximum: second - 1, pricing: 9 }, { minimum: second, maximum: '0', pricing: 8 }]
  const pair = (rules = steps(50)) => [sku(1, '1', { price: 10, wholesalePricingRules: rules }), sku(2, '2', { price: 12, wholesalePricingRules: rules })]
  // Leaves 21 to 29 pieces in no tier; the second tier names no maximum, which also means no end.
  const gap = [{ minimum: 10, maximum: 20, pricing: 9 }, { minimum: 30, pricing: 8 }]

  // Pieces of all specifications are added up to find the tier: 7 + 5 = 12 reaches the first, so
  // 12 × 9 = 108. Below or between tiers the own prices count: 5 × 10 + 4 × 12 = 98, and 20 × 10 +
  // 5 × 12 = 260. The last row is refused for a specification without tiers, though none of it was
  // asked for.
  it.each([
    ['below the first tier', pair(), { 1: 5, 2: 4 }, { kinds: 2, pieces: 9, money: 98 }, 'bdbz'],
    ['all pieces together reach a tier', pair(), { 1: 7, 2: 5 }, { kinds: 2, pieces: 12, money: 108 }, undefined],
    ['the last tier has no end', pair(), { 1: 30, 2: 30 }, { kinds: 2, pieces: 60, money: 480 }, undefined],
    ['between two tiers', pair(gap), { 1: 20, 2: 5 }, { kinds: 2, pieces: 25, money: 260 }, undefined],
    ['nothing asked for', pair(), { 1: 0 }, { kinds: 0, pieces: 0, money: 0 }, 'qxzsp'],
    ['a specification without tiers', [pair()[0], sku(2, '2')], { 1: 10 }, { kinds: 1, pieces: 10, money: 90 }, 'gsppfsjyc'],
  ])('%s', (_, skus, quantities, summary, refusal) => {
    expect(rules.summarise(skus, quantities as rules.Quantities)).toEqual(summary)
    expect(rules.wholesaleRefusal(skus, quantities as rules.Quantities)).toBe(refusal && `classify.${refusal}`)
  })

  it('has no total while a chosen specification has no price', () => {
    const skus = [sku(1, '1', { price: 10 }), sku(2, '2', { price: undefined })]
    // The unpriced specification spoils the total just when it is among the quantities; 2 × 10 =
    // 20 stands without it.
    expect([{ 1: 2 }, { 1: 2, 2: 1 }].map(quantities => rules.summarise(skus, quantities as rules.Quantities).money)).toEqual([20, undefined])
  })
})

describe('delivery', () => {
  it.each([
    ['2,3,6', '3', false],
    ['2,6', '6', false],
    ['5,2', '5', false],
    ['', '2', false],
    ['2', '2', true],
    ['5', '5', false],
  ])('of a goods that goes by "%s"', (deliveryMode, preferred, isFree) => {
    expect(rules.preferredDelivery(deliveryMode)).toBe(preferred)
    // An empty mode prefers '2' yet isn't free: free delivery takes '2' as the sole mode together
    // with a fee of 0.
    expect(rules.isFreeDelivery({ deliveryMode, deliveryFeeUnified: 0 })).toBe(isFree)
    expect(rules.isFreeDelivery({ deliveryMode, deliveryFeeUnified: 6 })).toBe(false)
  })
})

it('hides the middle of another user\'s name, counting whole characters', () => {
  // Two characters keep the first, longer names keep both ends. The cat takes two UTF-16 units, so
  // indexing the plain string would cut it in half.
  expect(['', 'A', 'Li', 'Wang', '🐱小满'].map(rules.hiddenMiddleName)).toEqual(['', 'A', 'L*', 'W*g', '🐱*满'])
})

it('counts the hours of an open group beyond a day, and ends at zero', () => {
  // `Date` counts months from zero, so this is 1 May, 08:00. The first end lies 24 hours plus 2:05
  // later, hence 26:05:00 rather than a day and a rest.
  const now = new Date(2025, 4, 1, 8).getTime()
  const ends = ['2025-05-02 10:05:00', '2025-05-01 08:00:59', '2025-04-30 10:00:00', undefined]
  expect(ends.map(end => rules.groupTimeLeft(end, now))).toEqual(['26:05:00', '00:00:59', '00:00:00', '00:00:00'])
})
