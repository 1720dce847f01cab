/*
 * Answers the public requests for goods, their skus and categories. The handlers pick products
 * from the catalogue, turn them into records for the world that asks, and page the longer lists.
 * Visitors who are not logged in are served too, so what belongs to a shopper hangs on
 * `isShopper`. The module also offers the services that lead to special zones.
 */
import type { Service } from '../decoration/services'
import type { DemoRequest, Routes } from '../routes'
import { childrenOf, firstLevel } from '../catalogue/categories'
import { leaveFootprint } from '../catalogue/collections'
import { isExchange, zones } from '../catalogue/listing'
import { productAsked, products } from '../catalogue/products'
import { goodsRecord, listRecord, skuData } from '../catalogue/records'
import { findGoods } from '../catalogue/search'
import { soldOf } from '../catalogue/stock'
import { storeById } from '../catalogue/stores'
import { toZone } from '../decoration/links'
import { guest, isShopper, paged } from '../routes'

/**
 * The two kinds of store share this search; only the wrapping of the result differs between their
 * routes.
 */
function goodsPage({ world, data }: DemoRequest, storeType: 1 | 2) {
  const found = findGoods(world, data, storeType).map(product => listRecord(world, product))
  // A request for certain ids gets all that were found at once, whatever page it names.
  return data.ids ? { rows: found, total: found.length } : paged(found, data)
}

/** Goods and their categories. */
export const routes: Routes = {
  'GET customer/api/product/list': guest(request => goodsPage(request, 1)),
  'GET customer/api/product/nearby/list': guest(request => ({ data: goodsPage(request, 2) })),
  'GET customer/api/product/recommend': guest(({ world, data }) => {
    // Best sellers of this world come first. `filter` has made a new array by then, so sorting
    // leaves the shared `products` in their order.
    const liked = products
      .filter(product => !product.offSale && !product.kind && storeById(product.store)!.type === 1 && !isExchange(product))
      .sort((a, b) => soldOf(world, b) - soldOf(world, a))
    return paged(liked.map(product => listRecord(world, product)), data)
  }),
  'GET customer/api/product/info': guest((request) => {
    const product = productAsked(request.data.id)
    // Only a shopper leaves a footprint. Looking at goods is therefore a read that changes the
    // world.
    if (isShopper(request))
      leaveFootprint(request.world, product.id)
    return { data: goodsRecord(request.world, product, isShopper(request)) }
  }),
  'GET customer/api/product/skus': guest(({ world, data }) => ({ data: skuData(world, productAsked(data.productId)) })),
  'GET customer/api/category/list': guest(({ data }) => ({ data: firstLevel(data.type) })),
  'GET customer/api/category/children/:id': guest(({ params }) => ({ data: childrenOf(params.id) })),
}

/**
 * The links are built from `zones`, so an entry follows its zone if that changes.
 */
export const services: Service[] = [
  { group: 'offers', text: '新品首发', icon: 'rocket-line', link: toZone(zones.newArrivals) },
  { group: 'wallet', text: '积分兑换', icon: 'gift-line', link: toZone(zones.pointsExchange) },
  { group: 'wallet', text: '权益兑换', icon: 'diamond-2-line', link: toZone(zones.rightsExchange) },
]
