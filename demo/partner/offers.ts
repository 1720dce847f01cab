/*
 * Lists what can be bought on the partner's page, with the fields that decide how each purchase is
 * found, priced and paid. Orders point at these entries instead of copying them, so prices,
 * charges and the kind of payment are read from here whenever an order is shown or paid. Entries
 * that share a service take their common fields from a spread constant.
 */
import type { BrandProduct } from '../../src/common/api/partner-brands'
import { picture } from '../pictures'

/**
 * The quantity is fixed at 1, so convertUnitMoney is also the price of the whole line, and
 * amountsOf can simply add the lines up.
 */
function product(productName: string, skuDist: string, convertUnitMoney: number, emoji: string) {
  return { productName, skuDist, convertUnitMoney, quantity: 1, productImage: picture(emoji, 'cream', 200, 200) } satisfies BrandProduct
}

export interface Offer {
  brandName: string
  /** The pay kind. */
  name: string
  moduleKey: string
  orderType?: string
  /** The server's operations for its orders, and the type that they want. */
  service: string
  /**
   * Must match the request exactly. Both flights share the service "plane", and only this tells
   * their orders apart.
   */
  type?: string
  /** The module that lists its orders. */
  listKey: string
  /**
   * Added to the price of the goods, and 0 if left out: the meal costs 19 + 11 + 1.2 = 31.2.
   */
  userCharge?: number
  /** Paid from the balance and through a provider together. */
  isCombined?: boolean
  /**
   * Needs at least one entry, because the title of a payment is made from the first.
   */
  products: ReturnType<typeof product>[]
}

const catering = { name: 'CATERING_BRAND_PAY', service: 'catering-brand', listKey: 'BRAND_ORDER' }
const flight = { brandName: '云雀航空', name: 'PLANE_PAY', moduleKey: 'PLANE', service: 'plane', listKey: 'BRAND_ORDER', isCombined: true }

/** What the partner's page sells: something of every pay kind. */
export const offers = {
  meal: { ...catering, brandName: '脆脆堡', moduleKey: 'KFC', userCharge: 1.2, products: [product('香辣鸡腿堡', '单品', 19, 'hamburger'), product('黄金薯条', '大份', 11, 'french-fries')] },
  cake: { ...catering, brandName: '麦田烘焙', moduleKey: 'BAKERY', products: [product('草莓蛋糕兑换券', '切块', 22, 'shortcake'), product('牛角包兑换券', '', 9.9, 'croissant')] },
  coupon: { brandName: '看看视频', name: 'CATERING_COUPON_PAY', moduleKey: 'COUPON', service: 'catering-coupon', listKey: 'COUPON_ORDER', products: [product('视频会员季卡', '直充', 45, 'television')] },
  phone: { brandName: '话费充值', name: 'CATERING_MOBILE_PAY', moduleKey: 'PHONE_BILL', service: 'catering-mobile', listKey: 'PHONE_ORDER', products: [product('话费 50 元', '慢充', 48.5, 'mobile-phone')] },
  train: { brandName: '火车票', name: 'TRAIN_MOBILE_PAY', moduleKey: 'TRAIN', service: 'train', listKey: 'TRAIN_ORDER', userCharge: 5, products: [product('长沙 → 岳阳', '二等座', 71.5, 'high-speed-train')] },
  film: { brandName: '特惠电影', name: 'FILM_PAY', moduleKey: 'FILM', service: 'film', listKey: 'FILM_ORDER', products: [product('电影通兑券', '2D / 3D', 32.8, 'popcorn')] },
  hotel: { brandName: '栖岸酒店', name: 'HOTEL_MOBILE_PAY', moduleKey: 'HOTEL', service: 'hotel', listKey: 'HOTEL_ORDER', isCombined: true, products: [product('江景大床房', '1 晚', 268, 'hotel')] },
  flight: { ...flight, type: 'BPT', userCharge: 20, products: [product('长沙 → 昆明', '经济舱', 420, 'airplane')] },
  agentFlight: { ...flight, orderType: 'DL', type: 'PPDF', products: [product('长沙 → 厦门', '代理特价', 360, 'airplane-departure')] },
} satisfies Record<string, Offer>

/**
 * Checked by the compiler only; placeOrder tests the id again when it runs.
 */
export type OfferId = keyof typeof offers
