/*
 * Shows which coupons suit a product, lets a shopper take one, and lists the goods a coupon is
 * good for. `isFor` and `couponsFor` decide what fits, and only taking a coupon needs a login.
 */
import type { Routes } from '../routes'
import { coupons as allCoupons, couponRecord, couponsFor, isFor, receiveCoupon } from '../catalogue/coupons'
import { productAsked, products } from '../catalogue/products'
import { listRecord } from '../catalogue/records'
import { guest, paged } from '../routes'

/** Coupons to take, and what they are good for. */
export const routes: Routes = {
  'GET customer/api/activity/coupon/queryProduct/:id': guest(({ world, params }) => ({
    data: couponsFor(productAsked(params.id)).map(coupon => couponRecord(world, coupon)),
  })),
  'POST customer/api/activity/coupon/receive/:code': ({ world, params }) => {
    // The result is not used: the message follows whenever this call does not throw.
    receiveCoupon(world, params.code)
    return { msg: '领取成功' }
  },
  'GET customer/api/activity/coupon/product/page/:code': guest(({ world, params, data }) => {
    // An unknown code leaves `coupon` undefined, which the filter below turns into an empty page
    // instead of an error.
    const coupon = allCoupons.find(({ couponCode }) => couponCode === params.code)
    const found = products.filter(product => !product.offSale && coupon && isFor(coupon, product))
    return paged(found.map(product => listRecord(world, product)), data)
  }),
}
