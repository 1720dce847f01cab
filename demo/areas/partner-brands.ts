/*
 * Connects a partner's web page with the shop, which takes the money. The app asks for the page's
 * address, which carries the id of the visitor's world; the page sends that id back to list offers
 * or orders and to place an order. Placing one returns the few fields that the app needs to start
 * paying. The app then reads the order and pays it through a pair of routes that exists for each
 * service among the offers.
 */
import type { Service } from '../decoration/services'
import type { Offer } from '../partner/offers'
import type { PartnerOrder } from '../partner/orders'
import type { Handler, Routes } from '../routes'
import { toPage } from '../decoration/links'
import { offers } from '../partner/offers'
import { amountsOf, orderAsked, orderInfoOf, partnerOrdersOf, placeOrder, statusOf } from '../partner/orders'
import { partnerPage } from '../partner/page'
import { brandPayModes, deductionsFor, payPartnerOrder } from '../partner/paying'
import { guest, Refusal } from '../routes'
import { worldById } from '../world'

const brandId = '12'
const allOffers: Offer[] = Object.values(offers)

/**
 * Builds the info and pay routes from the offers, so an offer with a new service gets its routes
 * without a change here. The set removes repeated services, which would otherwise produce the same
 * two keys again. The service is passed to `orderAsked` along with the request, because the path
 * is the only place that names it.
 */
const orderRoutes = [...new Set(allOffers.map(({ service }) => service))].flatMap((service): [string, Handler][] => [
  [`GET customer/thirdparty/${service}/order/info`, ({ world, data }) => {
    const orderInfo = orderInfoOf(world, orderAsked(world, service, data))
    // The plane service gets the info as `data` itself, the others one level deeper under
    // `orderInfo`. A client that reads one shape will not find the fields in the other.
    return { data: service === 'plane' ? orderInfo : { orderInfo } }
  }],
  [`POST customer/thirdparty/${service}/order/pay`, request => payPartnerOrder(request, orderAsked(request.world, service, request.data))],
])

/** What the partner's page posts to the app. */
const paymentOf = ({ orderNo, offer: { name, moduleKey, orderType } }: PartnerOrder) => ({ orderNo, name, moduleKey, orderType })

/**
 * The row shows the offer's first product only, so an offer needs at least one: destructuring an
 * empty list would fail here.
 */
function rowOf(offer: Offer) {
  const [{ productImage, productName }] = offer.products
  return { image: productImage, name: `${offer.brandName} · ${productName}`, note: `￥${amountsOf(offer).orderMoneyPay}${offer.isCombined ? ' · 组合支付' : ''}` }
}

/**
 * Status 0 is the one state in which an order can be paid. When it is not open, `paidAt` tells a
 * paid order from an expired one. `payment` is present only while the order is open, so a closed
 * row has nothing to post to the app.
 */
function orderRowOf(order: PartnerOrder) {
  const isOpen = statusOf(order) === 0
  return { ...rowOf(order.offer), action: isOpen ? '去支付' : order.paidAt ? '已支付' : '已过期', payment: isOpen ? paymentOf(order) : undefined }
}

/** A partner's services, which the shop shows in a web view and takes the money for. */
export const routes: Routes = {
  'GET customer/api/brand/commonUrl': guest(({ world, data, headers }) => {
    if (data.id !== brandId)
      throw new Refusal('该品牌暂未开通')
    // A phone's web view does not share the app's cookies
    return { data: { url: `http://${headers.host}${partnerPage}?${new URLSearchParams({ visitor: world.id, code: data.code ?? '' })}` } }
  }),
  'GET system/api/brand/paymode/list': ({ world }) => ({ data: brandPayModes(world) }),
  'GET customer/thirdparty/coupon/jiaquan/order/getDeductionList': ({ data }) => ({ data: deductionsFor(Number(data.payMoney)) }),
  'GET customer/thirdparty/coupon/brand/user/infos': guest(({ data }) => {
    // An unknown `storeType` is not refused: the answer then has an undefined `data`. The picture
    // is that of the offer's first product, as in the rows of the partner's page.
    const offer = allOffers.find(({ moduleKey }) => moduleKey === data.storeType)
    return { data: offer && { brandName: offer.brandName, brandPic: offer.products[0].productImage } }
  }),
  ...Object.fromEntries(orderRoutes),

  // What the partner's page asks its own server
  'GET customer/api/demo/partner': guest(({ data }) => data.code
    ? { title: '我的订单', rows: partnerOrdersOf(worldById(data.visitor)).filter(({ offer }) => offer.listKey === data.code).reverse().map(orderRowOf) }
    : { title: '惠享生活', rows: Object.entries(offers).map(([offerId, offer]) => ({ ...rowOf(offer), offerId, action: '下单' })) }),
  'POST customer/api/demo/partner': guest(({ data }) => ({ payment: paymentOf(placeOrder(worldById(data.visitor), data.offerId)) })),
}

/**
 * The links that use this open the same page and differ only in the order number.
 */
const toOrder = (orderNo: string) => toPage(`/pages/systemPay/brandAggregation/orderDetails?id=${orderNo}&name=CATERING_BRAND_PAY`)

export const services: Service[] = [
  { group: 'local', text: '大牌点餐', icon: 'hamburger-line', link: toPage(`/pages/tools/brandAggregation/nearbyStore?id=${brandId}`) },
  { group: 'local', text: '我的取餐号', icon: 'bill-line', link: toOrder('HB1002') },
  { group: 'local', text: '我的券码', icon: 'qrcode-line', link: toOrder('HB1001') },
  { group: 'local', text: '取餐门店', icon: 'map-pin-line', link: toPage('/pages/tools/brandAggregation/map?lat=28.1&lng=112.9') },
]
