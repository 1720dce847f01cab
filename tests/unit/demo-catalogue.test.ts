/*
 * Checks the demo shop's catalogue: what a piece costs, what promotions and coupons take off, and
 * how stock, coupons, groups and forms change as shoppers act. Goods and prices are fixed data
 * common to all, while whatever a shopper changes is kept in a world found by its id. Tests that
 * change something therefore use a world id of their own. The last test sends nested JSON through
 * the translation of responses.
 */
import type { Submission } from '../../demo/catalogue/forms'
import { describe, expect, it } from 'vitest'
import { couponRecord, coupons, couponValue, receiveCoupon } from '../../demo/catalogue/coupons'
import { filledFormsOf, forms, submitForm } from '../../demo/catalogue/forms'
import { unitPrice } from '../../demo/catalogue/prices'
import { productById, products, skuById } from '../../demo/catalogue/products'
import { reductionOf } from '../../demo/catalogue/promotions'
import { giveBackStock, soldOf, stockOf, takeStock } from '../../demo/catalogue/stock'
import { joinTeam, openTeams } from '../../demo/catalogue/teams'
import { translateResponse } from '../../demo/english'
import { worldById } from '../../demo/world'

const rice = skuById('200501')!
const strawberries = skuById('100201')!
const coffee = skuById('200901')!
const apples = skuById('100102')!

describe('prices of the demo shop', () => {
  // Tiers include both ends: 9 pieces cost 39.9 each, 10 to 49 cost 36.9. A dearer specification
  // stays dearer inside a tier. The flash price holds whatever the level, and an unknown level
  // pays the ordinary price.
  it.each([
    ['below the first tier', rice, { pieces: 9 }, 39.9],
    ['from the first tier on', rice, { pieces: 10 }, 36.9],
    ['at the end of a tier', rice, { pieces: 49 }, 36.9],
    ['in the open last tier', rice, { pieces: 5000 }, 32.8],
    ['of a dearer specification in a tier', skuById('200502')!, { pieces: 10 }, 71.9],
    ['for a member', skuById('100101')!, { level: '黄金会员' }, 28.41],
    ['for a member, of a dearer specification', apples, { level: '黄金会员' }, 51.9],
    ['for an unknown level', apples, { level: '游客' }, 51.9],
    ['in a flash sale, whoever buys', strawberries, { level: '黑金会员' }, 35.9],
    ['in a group', coffee, { inGroup: true }, 29.9],
    ['alone, of a goods that groups buy', coffee, {}, 39],
  ])('%s', (_, sku, purchase, price) => expect(unitPrice(sku, purchase)).toBe(price))

  it('takes each promotion off once, from its threshold on', () => {
    const fruit = productById('1001')!
    expect(reductionOf([{ product: fruit, amount: 98.99 }])).toBe(0)
    // The amounts of both products count together: 50 + 49 reaches 99, and 15 comes off once, not
    // once for each line.
    expect(reductionOf([{ product: fruit, amount: 50 }, { product: productById('1008')!, amount: 49 }])).toBe(15)
    expect(reductionOf([{ product: strawberries.product, amount: 500 }])).toBe(0)
  })

  it('never takes more off than a coupon is worth', () => {
    const byCode = (code: string) => coupons.find(({ couponCode }) => couponCode === code)!
    expect(couponValue(byCode('FRESH15'), 87.99)).toBe(0)
    expect(couponValue(byCode('FRESH15'), 88)).toBe(15)
    // This coupon takes 15%: 30 from 200, but 80 instead of 300 from 2000, where its limit
    // applies. The last one is held to the amount itself, 5.
    expect(couponValue(byCode('HOME85'), 200)).toBe(30)
    expect(couponValue(byCode('HOME85'), 2000)).toBe(80)
    expect(couponValue(byCode('NEW8'), 5)).toBe(5)
  })
})

describe('stock of the demo shop', () => {
  it('takes all lines of an order or none', () => {
    const world = worldById('stock-all-or-none')
    const last = skuById('100103')!
    const before = stockOf(world, apples)
    // Six pieces are left, so 4 and 3 would each fit alone but not together. Lines of one
    // specification must be added up, and the apples listed first must not be taken before the
    // whole order is checked.
    expect(() => takeStock(world, [{ skuId: apples.id, quantity: 2 }, { skuId: last.id, quantity: 4 }, { skuId: last.id, quantity: 3 }])).toThrow('库存不足')
    expect(stockOf(world, apples)).toBe(before)

    takeStock(world, [{ skuId: last.id, quantity: 6 }])
    expect(stockOf(world, last)).toBe(0)
    expect(soldOf(world, last.product)).toBe(last.product.sold + 6)
    // Another world still has its six, so sales must not be written into the shared catalogue.
    expect(stockOf(worldById('somebody-else'), last)).toBe(6)

    giveBackStock(world, [{ skuId: last.id, quantity: 6 }])
    expect(stockOf(world, last)).toBe(6)
  })

  // NaN fails every comparison, so a test for less than 1 would let it through, as it would 1.5.
  it.each([0, -1, 1.5, Number.NaN])('refuses %s pieces', quantity =>
    expect(() => takeStock(worldById('odd-numbers'), [{ skuId: apples.id, quantity }])).toThrow('购买数量不正确'))

  it('keeps the stock of groups apart', () => {
    const world = worldById('group-stock')
    const [alone, inGroup] = [stockOf(world, coffee), stockOf(world, coffee, true)]
    takeStock(world, [{ skuId: coffee.id, quantity: 3, inGroup: true }])
    // The three pieces leave the group's stock alone; a purchase on one's own finds as much as
    // before.
    expect([stockOf(world, coffee), stockOf(world, coffee, true)]).toEqual([alone, inGroup - 3])
  })
})

describe('the rest of the demo shop', () => {
  it('sells no two things under one id', () => {
    // Products and specifications share one range of ids, so they are checked together.
    const ids = products.flatMap(product => [product.id, ...product.skus.map(sku => sku.id)])
    expect(new Set(ids).size).toBe(ids.length)
    expect(products.every(product => product.skus.length)).toBe(true)
  })

  it('gives a coupon as often as it may', () => {
    const world = worldById('coupons')
    receiveCoupon(world, 'ALL10')
    receiveCoupon(world, 'ALL10')
    expect(() => receiveCoupon(world, 'ALL10')).toThrow('已领取')
    // The refused third try is not counted: the record still shows two.
    expect(couponRecord(world, coupons[0]).ownCount).toBe(2)
  })

  it('completes a group with its last member', () => {
    const world = worldById('teams')
    const [team] = openTeams(world, coffee.product)
    // One member was in the group already, so this one fills it. The team read earlier shows the
    // change, and later comers are refused.
    joinTeam(world, coffee.product, { name: '小满', photo: '' }, team.groupCode)
    expect(team.members).toHaveLength(2)
    expect(() => joinTeam(world, coffee.product, { name: '迟到', photo: '' }, team.groupCode)).toThrow('已结束')
  })

  it('prices a filled form, and wants what is required', () => {
    const world = worldById('forms')
    const { id, formOptions: [text, font, extras] } = forms.engraving
    const submission: Submission = { proId: '3005', skuId: '300501', subType: 1, formId: id, proSize: 2, list: [{ formOptionsId: text.id, vle: '小满' }] }
    expect(() => submitForm(world, submission)).toThrow('请填写字体')
    // A single choice is sent as its id in vle; several choices go comma-separated in
    // formOptionsInfoId, with vle left empty.
    submission.list.push({ formOptionsId: font.id, vle: font.choices![0].id }, { formOptionsId: extras.id, vle: '', formOptionsInfoId: `${extras.choices![0].id},${extras.choices![1].id}` })
    expect(submitForm(world, submission).subFormDto.totalPrice).toBe(41)
    expect(filledFormsOf(world).get('300501')).toContain('小满')
  })
})

it('speaks English wherever a text stands in a response', () => {
  // The layout is JSON text inside JSON text, with quoted HTML in it. Translation must reach the
  // inner texts and leave the escaping intact.
  const layout = (home: string, html: string) => JSON.stringify({ pages: [{ layout: JSON.stringify([{ text: home, more: `<p class="a">${html}</p>` }]) }] })
  expect(translateResponse(layout('首页', '为你推荐'))).toBe(layout('Home', 'Recommended for you'))
})
