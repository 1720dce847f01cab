/*
 * Shapes products into the records that the client's goods API expects. `listRecord` gives the
 * card, `goodsRecord` extends it for the goods' own page, and `skuData` adds the specifications.
 * Stock and sales are read through `world` on each call, while names, prices and pictures come
 * from the fixed catalogue. Prices differ by purpose: a card shows the lowest price with flash
 * offers counted, the page shows the plain one.
 */
import type { Goods, GoodsActivity, GoodsItem, GoodsSku, GoodsSkuData } from '../../src/common/api/goods'
import type { Plain } from '../../src/common/utils/code'
import type { World } from '../world'
import type { Product, Sku } from './products'
import { hasCollected } from './collections'
import { couponsFor, couponTerms } from './coupons'
import { introduction } from './introduction'
import { isExchange } from './listing'
import { levelPrice, levels, tiersOf, unitPrice } from './prices'
import { products } from './products'
import { promotionOf } from './promotions'
import { reviewsOf } from './reviews'
import { soldOf, stockOf } from './stock'
import { storeById } from './stores'

/**
 * Ordinary goods have no entry; `listRecord` gives them 1.
 */
export const productTypes = { service: 2, beerCard: 3 }

/**
 * An empty list gives undefined rather than "[]", so it does not count as an activity.
 */
const names = (list: string[] | undefined) => list?.length ? JSON.stringify(list.map(name => ({ name }))) : undefined

/** The terms that a goods card shows; nothing when the goods has none. */
export function activityOf(product: Product) {
  // A coupon for everything would stand on every card
  const coupon = couponsFor(product).find(coupon => coupon.store || coupon.categories || coupon.zone)
  // Several terms travel as JSON text inside the record. The first level pays the full price and
  // is skipped in `reduction`; a member price of 100 lists 95, 92 and 88 for the others.
  const activity = {
    limit: product.most ? `${product.most}件/人` : undefined,
    discount: promotionOf(product)?.name,
    flashSale: product.flash ? '限时秒杀' : undefined,
    coupon: coupon && JSON.stringify({ name: couponTerms(coupon) }),
    give: names(product.gifts),
    label: product.labels && JSON.stringify(product.labels.map(name => ({ name, colour: 'rgba(245, 34, 45, 0.9)' }))),
    reduction: product.members
      ? JSON.stringify(Object.keys(levels).slice(1).map(levelName => ({ levelName, levelPrice: levelPrice(product, levelName) })))
      : undefined,
  }
  // One term is enough to send the whole object; with none the field stays undefined.
  return Object.values(activity).some(Boolean) ? activity satisfies GoodsActivity : undefined
}

/** The least that a piece costs today, for someone without a level. */
export const lowestPrice = (product: Product) => Math.min(...product.skus.map(sku => unitPrice(sku)))

/** A goods as lists show it. */
export function listRecord(world: World, product: Product) {
  // The assertion relies on each listing naming a store that exists.
  const store = storeById(product.store)!
  return {
    id: product.id,
    name: product.name,
    describes: product.describes,
    coverImg: product.pictures[0],
    price: lowestPrice(product),
    priceScribing: product.was,
    stockSold: soldOf(world, product),
    stock: product.skus.reduce((sum, sku) => sum + stockOf(world, sku), 0),
    hasOwn: store.hasOwn,
    subareaId: product.zone ?? '',
    storeId: store.id,
    storeName: store.name,
    storeLogo: store.logo,
    explainText: product.describes,
    productType: product.kind ? productTypes[product.kind] : 1,
    isFlash: product.delivery?.includes('3') ? 1 : 0,
    activity: activityOf(product),
  } satisfies Plain<GoodsItem> & Pick<Goods, 'describes'> & { stock: number }
}

/**
 * Keyed by the store's type; a new type needs its own entry here.
 */
const rights = {
  1: [
    { name: '七天无理由退货', content: '收到商品后七天内，不影响二次销售即可申请退货；生鲜与定制商品除外。' },
    { name: '正品保障', content: '商品由店铺或品牌方直接供货，如有质量问题，平台先行赔付。' },
    { name: '极速退款', content: '退货寄出并上传单号后，信用良好的用户可提前收到退款。' },
  ],
  2: [{ name: '随时退', content: '未核销的订单可随时申请退款，款项原路返回。' }],
}

/**
 * Goods off sale are not counted, but goods of the exchange zones are.
 */
export const productCount = (storeId: string) => products.filter(product => product.store === storeId && !product.offSale).length

/** A goods as its own page shows it. */
export function goodsRecord(world: World, product: Product, isShopper: boolean) {
  const store = storeById(product.store)!
  // Plain prices join the tier prices because a buyer below the first tier pays them. A price of
  // 10 with tiers { 10: 9, 50: 8 } gives 10, 9 and 8, so the range runs from 8 to 10; a
  // specification 2 dearer adds 12, 11 and 10. Without tiers both ends stay undefined.
  const tierPrices = product.tiers && product.skus.flatMap(sku => [sku.price, ...tiersOf(sku).map(tier => tier.pricing)])
  // Order matters: description, service, delivery.
  const [storeDescScore, storeServiceScore, storeDeliveryScore] = store.scores
  // The spread must come first, since `price` below replaces the lowest price that `listRecord`
  // put there. Anyone who is not a shopper gets 0 for `hasCollected`, without a look at the
  // collections.
  return {
    ...listRecord(world, product),
    pid: product.id,
    productId: product.id,
    // Prices of activities come with the specification that takes part
    price: product.price,
    priceMinimum: tierPrices && Math.min(...tierPrices),
    priceMaximum: tierPrices && Math.max(...tierPrices),
    state: product.offSale ? 4 : 3,
    // 2 is bought at once, never through the cart
    type: product.kind === 'beerCard' || isExchange(product) ? 2 : 1,
    storeType: store.type,
    deliveryMode: product.delivery ?? '2',
    deliveryFeeUnified: product.deliveryFee ?? 0,
    deliveryBillingMode: 1,
    distributionType: product.delivery?.includes('3') ? 1 : 2,
    deliveryRemark: product.deliveryNote,
    hasCollected: isShopper ? hasCollected(world, '1', product.id) : 0,
    hasWholesalePricing: product.tiers ? 1 : 0,
    minimumPurchaseQty: product.least ?? 1,
    maxNumber: product.most ?? 0,
    shareMsg: product.describes,
    storeHasOwn: store.hasOwn,
    storeProductCount: productCount(store.id),
    storeDescScore,
    storeServiceScore,
    storeDeliveryScore,
    productRightsInterests: rights[store.type],
    description: { detailRichTextMobile: introduction(product), detailRichTextPc: '', imgUrls: product.pictures.join(','), videoUrl: product.videoUrl },
    evaluateCount: reviewsOf(world, product).length,
    productCode: `SP${product.id}`,
  } satisfies Plain<Goods> & { productId: string, deliveryBillingMode: number, evaluateCount: number, productCode: string }
}

/**
 * Copies fields one by one, because `sku.product` leads back to the sku and could not be
 * serialised. The price is the plain one: flash, group and member prices are not applied.
 */
function skuRecord(world: World, sku: Sku) {
  // A `maximum` of 0 in the last tier means no upper end.
  const tiers = tiersOf(sku)
  return {
    id: sku.id,
    skuKey: sku.key,
    skuSpec: sku.spec,
    price: sku.price,
    priceScribing: sku.was,
    stock: stockOf(world, sku),
    skuCoverImg: sku.cover,
    wholesalePricingRules: tiers.length ? tiers : undefined,
  } satisfies GoodsSku
}

/** The specifications of a goods and what each combination costs. */
export function skuData(world: World, product: Product) {
  // Surcharges are dropped from the values; the client finds a price by matching the chosen value
  // ids with `skuKey`.
  return {
    id: product.id,
    productSkus: product.groups.map(({ id, name, values }) => ({ id, name, productSkuValues: values.map(({ id, name }) => ({ id, name })) })),
    productSkuSpecifications: product.skus.map(sku => skuRecord(world, sku)),
  } satisfies GoodsSkuData
}
