import type { World } from '../world'
import type { PricedLine } from './pricing'
import Big from 'big.js'
import { accountsOf } from '../account/wallet'
import { isExchange } from '../catalogue/listing'
import { picture } from '../pictures'
import { least } from './money'

/** Points that are worth one yuan. */
export const pointsPerYuan = 100

/** Accounts that may pay a share of the goods of self-operated stores. */
const payers = [
  { id: 1, strategy: 'jifen', name: '积分', icon: picture('coin', 'cream', 96, 96), share: 0.1 },
  { id: 2, strategy: 'diyongquan', name: '抵用券', icon: picture('admission-tickets', 'rose', 96, 96), share: 0.05 },
]

export interface Deduction { id: number, strategy: string, name: string, icon: string, floatingMoney: number, deductMoney: number, check: boolean }

/** What is left on each account while an order is being priced. */
type Purse = Map<string, Big>

export const purseOf = (world: World): Purse => new Map(accountsOf(world).map(({ strategy, money }) => [strategy, new Big(money)]))

/** Offers each account for a line, and lets the chosen ones pay. Accounts pay in whole points. */
export function deduct(purse: Purse, line: PricedLine, isSelfOperated: boolean, chosen = '') {
  if (!isSelfOperated || isExchange(line.sku.product) || line.sku.flash || line.team)
    return
  const full = line.rest
  line.deductions = payers.map(({ share, ...payer }) => {
    const held = purse.get(payer.strategy) ?? new Big(0)
    const points = least(full.times(share).times(pointsPerYuan), held, line.rest.times(pointsPerYuan)).round(0, Big.roundDown)
    const money = points.div(pointsPerYuan)
    const check = points.gt(0) && chosen.split(',').includes(payer.strategy)
    if (check) {
      purse.set(payer.strategy, held.minus(points))
      line.rest = line.rest.minus(money)
      line.deducted = line.deducted.plus(money)
    }
    return { ...payer, floatingMoney: points.toNumber(), deductMoney: money.toNumber(), check }
  })
}
