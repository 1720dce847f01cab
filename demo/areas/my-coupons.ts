/*
 * Lists the coupons in the shopper's wallet, grouped by the store that issued them. The route
 * filters by status, collects the issuers that remain and turns each group's coupons into the
 * app's fields with `record`, so an issuer appears only if it has a coupon to show.
 */
import type { Coupon, getMyCouponList } from '../../src/common/api/coupons'
import type { Plain } from '../../src/common/utils/code'
import type { OwnedCoupon } from '../catalogue/coupons'
import type { Service } from '../decoration/services'
import type { DataOf } from '../records'
import type { Routes } from '../routes'
import { walletOf } from '../catalogue/coupons'
import { storeById } from '../catalogue/stores'
import { hoursFromNow } from '../catalogue/time'
import { toPage } from '../decoration/links'

/**
 * 1 is used, 0 usable, 2 expired. Use is tested first, so a used coupon stays 1 after its end.
 */
const statusOf = ({ usedAt, until }: OwnedCoupon) => usedAt ? 1 : until > hoursFromNow(0) ? 0 : 2

function record(owned: OwnedCoupon) {
  const { name, type, amount, discountScale, discountMoney, minPoint, store, categories, zone } = owned.coupon
  return {
    id: owned.id,
    couponName: name,
    couponType: type,
    money: amount,
    discountScale,
    discountMoney,
    minPoint,
    useType: store || categories || zone ? 1 : 0,
    startTime: owned.from || owned.usedAt,
    endTime: owned.until || owned.usedAt,
    useStatus: statusOf(owned),
  } satisfies Plain<Coupon>
}

/** The coupons that the shopper holds, by issuer. */
export const routes: Routes = {
  'GET customer/api/activity/coupon/list': ({ world, data }) => {
    // Filtering makes a new array, so the sort leaves the wallet's order alone. Usable coupons
    // come first, then used, then expired.
    const held = walletOf(world)
      .filter(owned => data.useStatus === undefined || statusOf(owned) === Number(data.useStatus))
      .sort((a, b) => statusOf(a) - statusOf(b))
    // Coupons without a store share the issuer '0', which sorts ahead of ids such as '1' or '10'.
    const issuers = [...new Set(held.map(({ coupon }) => coupon.store ?? '0'))].sort()
    return {
      data: issuers.map((id) => {
        const store = storeById(id)
        return {
          id,
          type: store ? 2 : 1,
          name: store?.name,
          logo: store?.logo,
          coupons: held.filter(({ coupon }) => (coupon.store ?? '0') === id).map(record),
        } satisfies DataOf<typeof getMyCouponList>[number]
      }),
    }
  },
}

export const services: Service[] = [
  { group: 'offers', text: '我的优惠券', icon: 'coupon-line', link: toPage('/pages/user/coupon/index') },
  { group: 'offers', text: '领券中心', icon: 'ticket-line', link: toPage('/pages/user/coupon/center') },
]
