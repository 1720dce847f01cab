/*
 * Answers requests about booking a nearby store's services: which staff are free and when, what a
 * booking costs, placing and paying it, and listing, showing and reviewing reservations. The
 * preview and the order both read the request through bookingAsked and price it through
 * previewRecord, so they work from the same figures. A reservation carries one of the states that
 * the dictionary below labels in three languages, and a review is what moves it from toReview to
 * completed.
 */
import type { AppointmentService } from '../../src/common/api/reservations'
import type { Plain } from '../../src/common/utils/code'
import type { Service } from '../decoration/services'
import type { Dictionaries } from '../dictionaries'
import type { Routes } from '../routes'
import { checkPayPassword } from '../account/shopper'
import {
  bookingAsked,
  freeClasses,
  markPaid,
  payReservation,
  previewRecord,
  reservationAsked,
  reservationRecord,
  reservationsOf,
  reserve,
  states,
} from '../booking/reservations'
import { homeVisitFee, openDays, serviceAsked, staff, typesOf } from '../booking/services'
import { toPage } from '../decoration/links'
import { addStoreReview } from '../nearby/reviews'
import { openPayment, settle } from '../payments'
import { checkPayRequest, modeAsked } from '../payments/pay'
import { paged, Refusal } from '../routes'

export const dictionaries: Dictionaries = {
  appointment_order_state: [
    { value: states.unpaid, zh_CN: '待付款', zh_HK: '待付款', en_US: 'To pay' },
    { value: states.usable, zh_CN: '待使用', zh_HK: '待使用', en_US: 'To use' },
    { value: states.toReview, zh_CN: '待评价', zh_HK: '待評價', en_US: 'To review' },
    { value: states.completed, zh_CN: '已完成', zh_HK: '已完成', en_US: 'Completed' },
    { value: states.closed, zh_CN: '已关闭', zh_HK: '已關閉', en_US: 'Closed' },
  ],
}

/** Booking a service of a nearby store, and what becomes of it. */
export const routes: Routes = {
  'GET merchant/customer/appointment/service/:skuId': ({ world, params }) => {
    const sku = serviceAsked(params.skuId)
    const staffsList = staff.map((member) => {
      // The working pattern of a staff member, dayOff and starts, is taken out here so that it
      // does not reach the answer with the rest of the person.
      const { dayOff: _, starts: __, ...person } = member
      // Days without a free class are dropped, but a person with no free day at all still appears,
      // with an empty list.
      const days = openDays().map(day => ({ day, classList: freeClasses(world, member, day) })).filter(({ classList }) => classList.length)
      return { ...person, params: { data: days } }
    })
    const service: Plain<AppointmentService> = { appointmentType: typesOf(sku.product).join(), appointmentMoney: homeVisitFee, price: sku.price, staffsList }
    return { data: service }
  },
  'GET customer/api/appointment/order/pre': request => ({ data: previewRecord(bookingAsked(request)) }),
  'POST customer/api/appointment/order': (request) => {
    const { world, data } = request
    const booking = bookingAsked(request)
    const { payMoney: money, serviceName: title } = previewRecord(booking)
    checkPayPassword(world, data.payword) // with every mode, and when a card pays for it all
    // The check is skipped in one case: nothing is left to pay and the request names a mode. A
    // request without a mode goes through it even at zero.
    if (money || !modeAsked(data))
      checkPayRequest(request, money)
    // The reservation is made after the password and payment checks, so a request that either of
    // them refuses takes no place in the calendar.
    const reservation = reserve(world, booking)
    if (money)
      return payReservation(request, reservation)
    // With nothing to pay, a payment is still opened and settled at once. The reservation is thus
    // marked as paid through onPaid, and the shopper gets a paycode as with a paid one.
    const payment = openPayment(world, { money, title, onPaid: () => markPaid(reservation) })
    settle(payment)
    return { paycode: payment.paycode, state: '1' }
  },

  'GET merchant/customer/appointment/order/list': (request) => {
    const { state, serviceName = '' } = request.data
    // Records are built before filtering because the search looks at serviceName and payCode of
    // the finished record. Without a state all states stay in, and the default empty serviceName
    // matches every text.
    const found = reservationsOf(request.world)
      .map(reservation => reservationRecord(request, reservation))
      .filter(order => state === undefined || order.state === Number(state))
      .filter(order => [order.serviceName, order.payCode].some(text => text.includes(serviceName)))
    return { data: paged(found, request.data) }
  },
  'GET merchant/customer/appointment/order/detail': request => ({ data: reservationRecord(request, reservationAsked(request.world, request.data.id)) }),
  'POST merchant/customer/appointment/orderEvaluate': ({ world, data }) => {
    const reservation = reservationAsked(world, data.orderDeputyId)
    // Completed reservations get a refusal of their own, so a second review is told apart from one
    // that comes before the service is done.
    if (reservation.state !== states.toReview)
      throw new Refusal(reservation.state === states.completed ? '该订单已评价' : '服务完成后才能评价')
    // A missing score becomes NaN and an empty one 0. Neither is in the list from 1 to 5, so both
    // are refused.
    const scores = [data.descScore, data.serviceScore].map(Number)
    if (!scores.every(score => [1, 2, 3, 4, 5].includes(score)))
      throw new Refusal('评分不正确')
    // The state changes after the scores are checked, so a refused review can be sent again. The
    // two scores are then averaged and rounded: 4 and 5 give 4.5, stored as 5.
    reservation.state = states.completed
    const { product, spec } = reservation.sku
    addStoreReview(world, product.store, {
      averageScore: Math.round((scores[0] + scores[1]) / 2),
      content: data.content ?? '',
      photos: data.photos?.split(','),
      skuSpec: spec,
    }, { isAnonymous: Number(data.hasAnonym) === 1 })
    return {}
  },
}

export const services: Service[] = [
  { group: 'local', text: '预约洗护', icon: 'calendar-time-add-line', link: toPage('/pages/systemPay/nearby/goods/index?id=9006') },
  { group: 'local', text: '我的预约', icon: 'calendar-2-line', link: toPage('/pages/order/reservation/index') },
]
