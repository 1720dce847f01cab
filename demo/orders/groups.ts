import type { Product } from '../catalogue/products'
import type { Team } from '../catalogue/teams'
import type { World } from '../world'
import type { Order } from './order'
import { shopperOf } from '../account/shopper'
import { shopper } from '../catalogue/people'
import { findOpenTeam, isComplete, joinTeam, shareTeam } from '../catalogue/teams'
import { holdBack, moveOn, release, states } from './order'

/** The seats of all visitors by their payment, which is what an invitation names. */
const seats = new Map<string, { team: Team, order: Order }>()

export const seatPaidWith = (payCode: unknown) => seats.get(String(payCode))

const ordersIn = new WeakMap<Team, Order[]>()

/** Two other shoppers come by, which leaves a friend the time to be first. */
const strangersComeAfterMs = [45_000, 90_000]
/** A group that needs more than them ends soon, so that a failure can be seen, too. */
const largeGroupLastsMs = 3 * 60_000

const later = (act: () => void, delayMs: number) => setTimeout(act, delayMs).unref()

function shipIfComplete(team: Team) {
  if (isComplete(team))
    ordersIn.get(team)!.forEach(release)
}

function watch(team: Team) {
  ordersIn.set(team, [])
  shareTeam(team)
  if (team.needed - team.members.length > strangersComeAfterMs.length)
    team.ends = Date.now() + largeGroupLastsMs
  strangersComeAfterMs.forEach((delayMs, i) => later(() => {
    if (isComplete(team) || team.ends <= Date.now())
      return
    team.members.push(shopper(team.needed + i * 3))
    shipIfComplete(team)
  }, delayMs))
  later(() => isComplete(team) || ordersIn.get(team)!.forEach(order => moveOn(order, states.closed)), team.ends - Date.now())
}

/**
 * The buyer takes a seat on paying. A group that has filled up meanwhile leaves them to open their own. The order is
 * shipped when the group is complete, and paid back when it fails.
 */
export function takeSeat(world: World, order: Order, product: Product, code?: string) {
  const { nickname: name, photo } = shopperOf(world)
  const team = joinTeam(world, product, { name, photo }, findOpenTeam(world, product, code)?.groupCode)
  if (!ordersIn.has(team))
    watch(team)
  ordersIn.get(team)!.push(order)
  seats.set(order.payId, { team, order })
  if (!isComplete(team))
    holdBack(order)
  shipIfComplete(team)
}
