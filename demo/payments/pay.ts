import type { DemoRequest } from '../routes'
import type { World } from '../world'
import type { Payment } from './index'
import { shopperOf } from '../account/shopper'
import { accountsOf } from '../account/wallet'
import { roundMoney } from '../catalogue/money'
import { Refusal } from '../routes'
import { cardsOf } from './cards'
import { payloads } from './channels'
import { settle } from './index'
import { modes } from './modes'

const modeAsked = (data: DemoRequest['data']) => modes.find(({ id }) => String(id) === String(data.payId))

const accountFor = (world: World, strategy?: string) => accountsOf(world).find(account => account.strategy === strategy)

/**
 * Refuses what could never be paid: an unknown mode, a wrong pay password, an empty account. To be asked before anything
 * is created, so that a refused order does not exist.
 */
export function checkPayRequest({ world, data }: Pick<DemoRequest, 'world' | 'data'>, money: number) {
  const mode = modeAsked(data)
  if (!mode)
    throw new Refusal('请选择支付方式')
  if (!money) {
    // Nothing to pay needs no password of the shopper's, only the word that app and server agreed on
    if (!/^[a-z]{10}$/.test(data.payword ?? ''))
      throw new Refusal('支付密码错误')
    return
  }
  if (money < (mode.minPayMoney ?? 0) || money > (mode.maxPayMoney ?? Infinity))
    throw new Refusal(`${mode.name}不支持该金额`)
  if (mode.type === 'SYS') {
    if (String(data.payword ?? data.password ?? data.payPassword) !== shopperOf(world).payPassword)
      throw new Refusal('支付密码错误')
    if ((accountFor(world, mode.strategy)?.money ?? 0) < money)
      throw new Refusal('账户余额不足')
  }
  if (mode.fastPayType === 2 && !cardsOf(world).some(({ bindCardId, status }) => bindCardId === data.bindCardId && status === 'SUCCESS'))
    throw new Refusal('请选择银行卡')
}

/** Pays with the mode that the request names, and gives the answer that the app runs its channel with. */
export function payWith({ world, data, headers }: Pick<DemoRequest, 'world' | 'data' | 'headers'>, payment: Payment) {
  const { paycode, money } = payment
  if (payment.state === 'paid')
    return { paycode, state: '1' }
  if (payment.state === 'settling' || payment.state === 'reviewing')
    throw new Refusal('支付结果确认中，请勿重复付款')
  checkPayRequest({ world, data }, money)
  const { type, strategy, subPayType } = modeAsked(data)!
  payment.type = type
  payment.state = 'unpaid'
  if (!money) {
    settle(payment)
    return { paycode, state: '1' }
  }
  if (type === 'SYS') {
    const account = accountFor(world, strategy)!
    account.money = roundMoney(account.money - money)
    settle(payment)
  }
  const page = `http://${headers.host}/demo/cashier?order=${paycode}`
  return { paycode, subPayType, data: payloads[type]?.({ ...payment, page }, subPayType) }
}
