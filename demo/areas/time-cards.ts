/*
 * Sells cards that pay for a store's services and shows a shopper the cards they hold. An offer is
 * what a store sells, and a card is what issueCard makes of it once the payment is through.
 * Listing cards can be limited to those that fit a certain service, which is how a booking finds
 * the cards it may use.
 */
import type { TimeCardService } from '../../src/common/api/time-cards'
import type { Sku } from '../catalogue/products'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { serviceAsked } from '../booking/services'
import { cardRecord, cardsOf, issueCard, offerAsked, offerRecords, servicesOfOffer, statusOf, usesFor } from '../booking/time-cards'
import { stockOf } from '../catalogue/stock'
import { toPage } from '../decoration/links'
import { modeAsked, startPayment } from '../payments/pay'
import { guest, paged, Refusal } from '../routes'

/** Cards that pay for a number of a store's services. */
export const routes: Routes = {
  'GET merchant/customer/seqcard/list': guest(({ data }) => ({ data: offerRecords(data.storeId) })),
  'POST customer/api/order/card/buy': (request) => {
    const offer = offerAsked(request.data.cardId)
    // A withdrawn offer can still be found, so the refusal has to come before a payment is
    // started. The services route does not refuse it, and cards sold earlier can still show
    // theirs.
    if (offer.isWithdrawn)
      throw new Refusal('该次卡已停售')
    // The card is issued in onPaid and not here, so a payment that is never finished gives no
    // card.
    const answer = startPayment(request, { money: offer.price, title: offer.headline, onPaid: () => issueCard(request.world, offer) })
    return { ...answer, msg: modeAsked(request.data)!.type === 'SYS' ? '购买成功' : '次卡订单已提交' }
  },
  'GET merchant/customer/seqcard/mine': ({ world, data }) => {
    // A status of 0 or none at all keeps every card. The status is worked out by statusOf on each
    // request, not read from the card.
    const found = cardsOf(world)
      .filter(card => !Number(data.status) || statusOf(card) === Number(data.status))
      .filter(card => !data.skuId || usesFor(card, serviceAsked(data.skuId)))
    // The rows become data itself with total beside it, unlike routes that hand over the whole
    // result of paged.
    const { rows, total } = paged(found.map(cardRecord), data)
    return { data: rows, total }
  },
  'GET merchant/customer/seqcard/carId': ({ world, data }) => {
    // An offer covers products, and each may come in several specs, so the list is flattened to
    // one entry per SKU.
    const skus = servicesOfOffer(offerAsked(data.carId)).flatMap(({ skus }) => skus)
    const record = (sku: Sku): TimeCardService =>
      ({ id: sku.id, skuCoverImg: sku.cover, productName: sku.product.name, skuSpec: sku.spec, stock: stockOf(world, sku) })
    return { data: skus.map(record) }
  },
}

export const services: Service[] = [
  { group: 'local', text: '我的次卡', icon: 'bank-card-line', link: toPage('/pages/user/timeCard/index') },
]
