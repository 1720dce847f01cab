/*
 * Tops up the wallet. The amount and the mode are checked before `startPayment` is called, and the
 * balance moves only when the payment reports back through `onPaid`.
 */
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { amountAsked, moveMoney } from '../account/wallet'
import { toPage } from '../decoration/links'
import { payResult } from '../payments'
import { modeAsked, startPayment } from '../payments/pay'
import { Refusal } from '../routes'

const mostAtOnce = 50_000

/** Money comes into the wallet. */
export const routes: Routes = {
  'POST customer/api/order/recharge/balance': (request) => {
    const money = amountAsked(request.data.money)
    // The limit itself is allowed: 50,000 passes and 50,001 is refused.
    if (money > mostAtOnce)
      throw new Refusal(`单笔充值不能超过 ${mostAtOnce} 元`)
    if (['SYS', 'CASH'].includes(modeAsked(request.data)?.type ?? ''))
      throw new Refusal('该支付方式不能用于充值')
    return startPayment(request, {
      money,
      title: '余额充值',
      kind: 'recharge',
      // Credits the amount checked above, not one read again later. The `paycode` ties the wallet
      // entry to its payment.
      onPaid: ({ paycode }) => moveMoney(request.world, { strategy: 'yue', amount: money, type: 'topUp', remark: '余额充值', paycode }),
    })
  },
  'GET customer/api/recharge/result/:paycode': payResult('recharge'),
}

export const services: Service[] = [
  { group: 'wallet', text: '余额充值', icon: 'wallet-4-line', link: toPage('/pages/systemPay/wallet/recharge') },
]
