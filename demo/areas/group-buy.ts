/*
 * Shows one group-buying team to whoever has a payment code. The code leads either to a seat from
 * a real order or to the prepared seat of a friend, and both have the same shape, a team and an
 * order line, so the route builds its answer in one way.
 */
import type { PaidGroup } from '../../src/common/api/activities'
import type { Plain } from '../../src/common/utils/code'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import type { World } from '../world'
import { productAsked } from '../catalogue/products'
import { isComplete, openTeams, seatsOf } from '../catalogue/teams'
import { dateTime } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { seatPaidWith } from '../orders/groups'
import { defineState } from '../world'

/** The payment of another shopper, who invites every visitor to a group. */
const friendsPayCode = 'PAYFRIEND2026'

/**
 * The line uses the field names of an order's `deputys`, since the route reads both alike. Product
 * '1003' must keep at least one sku with `groupBuy` and an open team, or there is no seat to show.
 */
const friendsSeatOf = defineState((world) => {
  const product = productAsked('1003')
  const { id, cover, groupBuy } = product.skus.find(sku => sku.groupBuy)!
  return { team: openTeams(world, product)[0], line: { commoditySpecId: id, commodityUrl: cover, commodityName: product.name, deputyMoney: groupBuy!.price } }
})

function seatAsked(world: World, payCode: unknown) {
  const seat = seatPaidWith(payCode)
  return payCode === friendsPayCode ? friendsSeatOf(world) : seat && { team: seat.team, line: seat.order.deputys[0] }
}

/** A group, as its members and their friends follow it. */
export const routes: Routes = {
  'GET customer/api/order/group/info': ({ world, data }) => {
    // An unknown code is answered with null data, not with a refusal.
    const seat = seatAsked(world, data.payCode)
    if (!seat)
      return { data: null }
    // In the answer, `state` is 1 for a complete team, 2 for one whose time ran out and 0 while it
    // is open. Completeness is tested first, so a full team stays 1 after its end.
    const { team, line: { commoditySpecId, commodityUrl, commodityName, deputyMoney } } = seat
    return {
      data: {
        ...seatsOf(team),
        state: isComplete(team) ? 1 : team.ends <= Date.now() ? 2 : 0,
        overTime: dateTime(team.ends),
        groupCode: team.groupCode,
        deputy: [{ commoditySpecId, commodityUrl, commodityName, deputyMoney, deputyMoneyPay: deputyMoney, name: commodityName, shareMsg: '就差你了，快来一起拼' }],
      } satisfies Plain<PaidGroup>,
    }
  },
}

export const services: Service[] = [
  { group: 'offers', text: '超值拼团', icon: 'group-2-line', link: toPage('/pages/spellGroup/index') },
  { group: 'offers', text: '好友的团', icon: 'invite-line', link: toPage(`/pages/spellGroup/invitation/index?paycode=${friendsPayCode}`) },
  { group: 'offers', text: '拼团示例', icon: 'list-check-line', link: toPage('/pages/spellGroup/mine') },
]
