import type { PayResponse } from '../../src/common/api/pay'
import type { DemoRequest } from '../routes'
import type { Bill } from './index'
import { checkPayPassword } from '../account/shopper'
import { accountOf, moveMoney } from '../account/wallet'
import { Refusal } from '../routes'
import { cardsOf } from './cards'
import { payloads } from './channels'
import { openPayment, settle } from './index'
import { modes } from './modes'

export const modeAsked = (data: DemoRequest['data']) => modes.find(({ id }) => String(id) === String(data.payId))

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
    checkPayPassword(world, data.payword ?? data.password ?? data.payPassword)
    if (accountOf(world, mode.strategy).money < money)
      throw new Refusal('账户余额不足')
  }
  if (mode.fastPayType === 2 && !cardsOf(world).some(({ bindCardId, status }) => bindCardId === data.bindCardId && status === 'SUCCESS'))
    throw new Refusal('请选择银行卡')
}

/**
 * Opens a payment and begins to pay it with the mode that the request names. Gives the response that the app runs its
 * channel with. `onPaid` is called at once for the shop's own accounts, else when the provider's word has come.
 */
export function startPayment({ world, data, headers }: Pick<DemoRequest, 'world' | 'data' | 'headers'>, payable: Bill): Pick<PayResponse, 'data' | 'state' | 'subPayType'> & { paycode: string } {
  checkPayRequest({ world, data }, payable.money)
  const payment = openPayment(world, payable)
  const { paycode, money, title } = payment
  const { type, strategy, subPayType } = payment.mode = modeAsked(data)!
  if (!money) {
    settle(payment)
    return { paycode, state: '1' }
  }
  if (type === 'SYS') {
    moveMoney(world, { strategy: strategy!, amount: -money, type: 'purchase', remark: title, paycode })
    settle(payment)
  }
  const page = `http://${headers.host}/demo/cashier?order=${paycode}`
  return { paycode, subPayType, data: payloads[type]?.({ ...payment, page }, subPayType) }
}
