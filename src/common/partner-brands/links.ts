import { withQuery } from '@/common/utils/query'

const cashierKeys = ['orderNo', 'name', 'moduleKey', 'orderType', 'tid', 'id', 'code']

/** What the cashier is opened with: of all that a partner's page posted, the known fields of the first object. */
export function cashierQuery([first]: unknown[]) {
  return Object.fromEntries(Object.entries(first ?? {}).filter(([key, value]) => cashierKeys.includes(key) && ['string', 'number'].includes(typeof value)))
}

const orderListKeys = new Map([
  ['PHONE_BILL', 'PHONE_ORDER'],
  ['COUPON', 'COUPON_ORDER'],
  ['TRAIN', 'TRAIN_ORDER'],
  ['FILM', 'FILM_ORDER'],
  ['HOTEL', 'HOTEL_ORDER'],
])

/** The partner's page, opened on the user's orders of a module. */
export const partnerOrdersPage = (moduleKey = '') =>
  withQuery('/pages/tools/brandAggregation/nearbyStore', { id: moduleKey, moduleKey: orderListKeys.get(moduleKey) ?? 'BRAND_ORDER' })
