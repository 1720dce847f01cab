/*
 * Leads from a show to paid tickets: the seat plan, then a checked and priced choice of seats,
 * then the payment. Every step looks the show up again, so one that begins in the meantime is
 * refused. The only state is the set of bought seats, fetched by world; it is filled when a
 * payment succeeds and read whenever a seat plan is made. Until then a chosen seat is not held for
 * anyone.
 */
import type { FilmPreviewOrder, FilmSchedule } from '../../src/common/api/movies'
import type { DemoRequest } from '../routes'
import type { World } from '../world'
import { parseJson } from '../../src/common/utils/json'
import { roundMoney } from '../catalogue/money'
import { startPayment } from '../payments/pay'
import { Refusal } from '../routes'
import { defineState } from '../world'
import { seatsOf } from './halls'
import { showAsked } from './shows'

/**
 * Holds seat ids. These begin with the id of the show, so one set serves all shows without mixing
 * them up.
 */
const boughtSeatsOf = defineState(() => new Set<string>())

const notice = `<p>1. 请确认场次和座位无误，出票后不支持退票、改签。</p>
<p>2. 取票码将以短信发送至联系号码，请在开场前到影院自助取票机取票。</p>
<p>3. 身高 1.3 米以下的儿童是否需要购票，以影院规定为准。</p>`

export function scheduleOf(world: World, showId: unknown) {
  const { show, slot, date, film } = showAsked(showId)
  // A hall with an empty plan gives an empty list here, and previewOf then refuses any seat asked
  // for in it.
  const seatData = seatsOf(show.showId, slot.hall, show.price, boughtSeatsOf(world))
  return { ...show, filmName: film.name, showDate: date, seatData } satisfies FilmSchedule
}

export function previewOf(world: World, { showId, buySeats }: DemoRequest['data']) {
  const { show, film, cinema } = showAsked(showId)
  const ids: unknown[] = Array.isArray(buySeats) ? buySeats.map(seat => seat?.seatId) : []
  // A missing or malformed list counts as empty, and a seat named twice makes the set smaller than
  // the list. An entry without an id can pass this check, but then matches no seat below.
  if (!ids.length || ids.length > 5 || new Set(ids).size < ids.length)
    throw new Refusal('每单可以选择1至5个座位')
  const { seatData } = scheduleOf(world, showId)
  const seatContents = ids.map((id) => {
    const seat = seatData.find(({ seatId }) => seatId === id)
    if (seat?.status !== 'N')
      throw new Refusal(seat ? `${seat.seatNo}已售出，请重新选座` : '座位不属于该场次')
    return seat.seatNo
  })
  // With a fast price of 37.9 the fastest costs 40.9 and the original price is 43.9; two seats
  // come to 75.8, 81.8 and 87.8.
  const maxSpeedPrice = roundMoney(show.fastPrice + 3)
  return {
    pic: film.pic,
    filmName: film.name,
    showDate: show.showTime,
    showTime: show.showTime,
    endTime: show.endTime,
    showVersionType: film.planType,
    language: '国语',
    cinemaName: cinema.cinemaName,
    seatContents,
    seats: ids.length,
    originalPrice: roundMoney(show.price * ids.length),
    filmSeatPricesVo: { fastPrice: show.fastPrice, maxSpeedPrice },
    fastPriceTotal: roundMoney(show.fastPrice * ids.length),
    maxSpeedPriceTotal: roundMoney(maxSpeedPrice * ids.length),
    content: notice,
  } satisfies FilmPreviewOrder
}

export function buyTickets(request: DemoRequest) {
  const order = parseJson<DemoRequest['data']>(String(request.data.filmOrderRequest))
  if (!order?.phoneNo)
    throw new Refusal('请输入联系手机号码')
  // Checks the seats once more and works out the prices here, so the sum to pay doesn't come from
  // the order.
  const preview = previewOf(request.world, order)
  // The model is compared as text: '1' pays the fast price, '2' the fastest, and anything else,
  // even none, the original price.
  return startPayment(request, {
    money: order.model === '1' ? preview.fastPriceTotal : order.model === '2' ? preview.maxSpeedPriceTotal : preview.originalPrice,
    title: `电影票《${preview.filmName}》${preview.seatContents.join(' ')}`,
    // The list of seats is sure to be an array by now, since previewOf refuses an order without
    // one.
    onPaid: () => order.buySeats.forEach(({ seatId }: { seatId: string }) => boughtSeatsOf(request.world).add(seatId)),
  })
}
