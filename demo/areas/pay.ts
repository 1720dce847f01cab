/*
 * Covers paying from the choice of a mode to the outcome. Payments are found by their code, and
 * three ways lead to a decision: the bank's text message, the review of an uploaded transfer
 * voucher, and the provider's page. The result route reports on payments for goods, and the
 * shopper's bank cards are listed, added and removed alongside.
 */
import type { TransferInfo } from '../../src/common/api/pay'
import type { Routes } from '../routes'
import { accountOf } from '../account/wallet'
import { decide, paymentByCode, payResult, reviewTransfer } from '../payments'
import { applyForCard, cardsOf, confirmCard, removeCard } from '../payments/cards'
import { modesFor } from '../payments/modes'
import { guest, Refusal } from '../routes'

/** How a shopper pays, and what became of it. */
export const routes: Routes = {
  'GET customer/api/pay/modes': ({ world, data }) => {
    // `payType` is a list separated by commas. Only modes that are both asked for and offered for
    // the products remain, in the order of `modesFor`, not in that of the request.
    const asked = String(data.payType ?? '').split(',')
    const offered = modesFor(data.proIds).filter(({ type }) => asked.includes(type))
    // A mode with a `strategy` draws on one of the shopper's accounts, so its present balance is
    // sent along. For a mode without one, `money` carries no balance.
    return { data: offered.map(mode => ({ ...mode, money: mode.strategy && accountOf(world, mode.strategy).money })) }
  },
  'GET order/api/pay/result/:paycode': payResult('goods'),
  'GET system/api/bank/quick/paymentConfirmation': ({ world, data }) => {
    if (data.smsCode !== '123456')
      throw new Refusal('验证码错误')
    const payment = paymentByCode(world, data.merOrderNo)
    if (payment.state === 'unpaid') // a code that comes twice, as lost responses have it, pays once
      decide(payment, 'approve')
    return {}
  },

  'GET system/api/bank/quick/list': ({ world }) => ({ data: { cardInfoList: cardsOf(world) } }),
  'GET system/api/bank/quick/unbind': ({ world, data }) => {
    removeCard(world, data.bindCardId)
    return {}
  },
  'POST system/api/bank/quick/applyfor': ({ world, data }) => ({ data: applyForCard(world, data) }),
  'GET system/api/bank/quick/confirm': ({ world, data }) => ({ data: confirmCard(world, data) }),

  'POST order/api/pay/offline/info/:paycode': ({ world, params }): TransferInfo => ({
    payMoney: paymentByCode(world, params.paycode).money,
    payee: '塔维尔商贸有限公司',
    accountNo: '6200 0000 1234 5678 900',
    bankName: '城市商业银行',
    subbranch: '长沙岳麓支行',
    tips: '转账时请在备注中填写您的手机号，便于核对。',
  }),
  'POST order/api/pay/offline/submit': ({ world, data }) => {
    if (!data.voucherUrl)
      throw new Refusal('请上传付款凭证')
    const payment = paymentByCode(world, data.payCode)
    // The voucher has to be on the payment before the review begins. The offline detail route
    // among the orders reads it back from there.
    payment.voucherUrl = data.voucherUrl
    reviewTransfer(payment)
    return { msg: '提交成功，请等待审核' }
  },

  // What the provider's page asks for
  'GET order/api/demo/payment/:paycode': guest(({ world, params }) => {
    // Picks out the two fields that the page shows, so the rest of the payment is not sent.
    const { title, money } = paymentByCode(world, params.paycode)
    return { title, money }
  }),
  'POST order/api/demo/payment/:paycode': guest(({ world, params, data }) => {
    decide(paymentByCode(world, params.paycode), data.decision)
    return {}
  }),
}
