/*
 * Lets a shopper draw codes for certain coupons, pass them on, and see what became of them. The
 * offers are fixed and the same for every world; the codes drawn are kept for each world by
 * `codesOf`. Drawing checks the offer, issues its whole batch and returns it, and both the list
 * and the records read from the same codes afterwards. The records add a few invented ones from an
 * earlier campaign.
 */
import type { CouponShareCode, CouponShareRecord, ShareableCoupon, ShareGoods } from '../../src/common/api/coupon-codes'
import type { Plain } from '../../src/common/utils/code'
import type { Coupon } from '../catalogue/coupons'
import type { Service } from '../decoration/services'
import type { DemoRequest, Routes } from '../routes'
import type { World } from '../world'
import { shopperOf } from '../account/shopper'
import { couponRecord, isFor } from '../catalogue/coupons'
import { isExchange, zones } from '../catalogue/listing'
import { productAsked, products } from '../catalogue/products'
import { hoursFromNow } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { codesOf, issueCode } from '../promotions/coupon-codes'
import { fansOf } from '../promotions/fans'
import { paged, Refusal } from '../routes'

/**
 * The extra fields serve only this module's choice of offers, and the list route strips them
 * before it makes a coupon record.
 */
interface Shareable extends Coupon {
  /** The row of the code centre that offers it. */
  kind: string
  /** How many codes one shopper gets of it. */
  codes: number
  /**
   * Set only on offers made for a single product, which are listed just when that product is asked
   * for.
   */
  productId?: string
}

/**
 * Terms are spread last and win over the defaults: offer 603 asks for 3 codes instead of 1, while
 * its code is still made from the id as SHARE603.
 */
function offer(id: string, kind: string, name: string, terms: Partial<Shareable>): Shareable {
  return { id, kind, name, couponCode: `SHARE${id}`, type: 1, minPoint: 0, perLimit: 1, codes: 1, ...terms }
}

/**
 * After the fixed offers, every product on sale that is not for exchange gets one of its own, good
 * for its whole category. The id is a 7 before the product's id, so that for product 1001 would be
 * 71001.
 */
const offers = [
  offer('601', '1', '新朋友见面券', { amount: 8, enableDays: 30 }),
  offer('602', '2', '好友立减券', { amount: 6 }),
  offer('603', '2', '三人分享装九折券', { type: 2, discountScale: 9, discountMoney: 30, minPoint: 59, codes: 3 }),
  offer('604', '2', '周年庆分享券（已发完）', { amount: 20, minPoint: 99, codes: 0 }),
  offer('605', '3', '服饰好友券', { amount: 15, minPoint: 79, categories: ['601', '602', '603'] }),
  offer('606', '4', '新品尝鲜券', { type: 2, discountScale: 8.8, discountMoney: 40, zone: zones.newArrivals }),
  ...products.filter(product => !product.offSale && !isExchange(product))
    .map(({ id, category }) => offer(`7${id}`, '5', '同类好物推荐券', { amount: 5, categories: [category], productId: id })),
]

/**
 * An empty result means that this world has not drawn the coupon yet, which is what the drawing
 * route tests.
 */
const codesMadeOf = (world: World, couponId: string) => codesOf(world)
  .filter(code => code.couponId === couponId)
  .map(({ shareUrl, couponShareCode }): CouponShareCode => ({ couponId, shareUrl, couponShareCode }))

type ShareRecord = Omit<Plain<CouponShareRecord>, 'id'> & { couponId: string }

function recordsOf({ world, headers }: DemoRequest) {
  // The receiver is a world of its own, and the name and phone come from its shopper. Until
  // somebody has received the code, both stay undefined. Status and time go by the use of the
  // coupon, not by its receipt.
  const fresh = codesOf(world).map(({ owned: { coupon, usedAt }, receiver, ...code }): ShareRecord => ({
    ...code,
    status: usedAt ? 1 : 0,
    couponName: coupon.name,
    receiveNickName: receiver && shopperOf(receiver).nickname,
    receiveUserName: receiver && shopperOf(receiver).phone,
    receiveTime: usedAt,
  }))
  // Up to three fans without a world of their own stand in as receivers. The code was shared 20.2
  // days ago and used 12.3, 14.7 and 17.1 days ago, so each use falls after the sharing.
  const past = fansOf(world).filter(fan => !fan.world).slice(8, 11).map((fan, i): ShareRecord => ({
    couponId: '604',
    couponShareCode: `ANNIVERSARY0000${i + 1}`,
    shareUrl: `http://${headers.host}/#/pages/splash?couponShareCode=ANNIVERSARY0000${i + 1}`,
    shareTime: hoursFromNow(-24 * 20.2),
    status: 1,
    couponName: '周年庆分享券',
    receiveNickName: fan.userNickname,
    receiveUserName: fan.userName,
    receiveTime: hoursFromNow(-24 * (12.3 + i * 2.4)),
  }))
  // The share code doubles as the id of the row, so it has to be unique across both lists.
  return [...fresh, ...past].map(record => ({ id: record.couponShareCode, ...record }))
}

/** Coupons that shoppers pass on as codes. */
export const routes: Routes = {
  'GET customer/api/activity/coupon/share/proList': ({ data }) => ({
    data: offers.flatMap(({ productId }) => productId ? productAsked(productId) : [])
      .filter(({ name }) => name.includes(data.proName ?? ''))
      .slice(0, 20)
      .map(({ id, name, pictures, skus }) => ({ id, name, coverImg: pictures[0], price: skus[0].price }) satisfies ShareGoods),
  }),
  'GET customer/api/activity/coupon/share/list': ({ world, data }) => ({
    data: offers.filter(offer => offer.kind === data.type && (!offer.productId || (offer.productId === data.proId && isFor(offer, productAsked(data.proId)))))
      .map(({ kind: _, productId: __, codes, ...coupon }) => ({
        ...couponRecord(world, coupon),
        couponType: coupon.type,
        useStatus: codes ? 0 : 1,
        categoryIds: coupon.categories?.join() ?? '',
        subareaIds: coupon.zone ?? '',
        list: codesMadeOf(world, coupon.id),
      }) satisfies Plain<ShareableCoupon>),
  }),
  'GET customer/api/activity/coupon/share/generateCode': ({ world, data: { couponId, shareUrl } }) => {
    const offer = offers.find(({ id }) => id === couponId)
    // Refuses an unknown coupon, one with no codes, such as 604, and one already drawn. Each world
    // thus gets a batch once, and asking again does not add to it.
    if (!offer?.codes || codesMadeOf(world, couponId).length)
      throw new Refusal('该优惠券的券码已发完')
    // Issues the whole batch at once: three codes for 603, one for most others. The answer is then
    // read back from the world.
    for (let count = 0; count < offer.codes; count++)
      issueCode(world, offer, String(shareUrl))
    return { data: codesMadeOf(world, couponId) }
  },
  'GET customer/api/activity/coupon/share/records': (request) => {
    const { data } = request
    const fields = ['status', 'couponShareCode', 'couponId'] as const
    // A field that is not sent filters nothing, and those that are sent must all match. Records
    // are compared as text, since a status of 1 is asked for as "1".
    return paged(recordsOf(request).filter(record => fields.every(name => data[name] === undefined || data[name] === String(record[name]))), data)
  },
}

/**
 * The entry leads to the page where codes are drawn.
 */
export const services: Service[] = [{ group: 'invite', text: '券码中心', icon: 'ticket-line', link: toPage('/pages/advanceShare/index') }]
