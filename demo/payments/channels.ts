/*
 * Builds the data with which the app opens a provider's payment. startPayment picks the function
 * by the mode's type and passes the payment together with the address of the cashier page; a type
 * without an entry gets no data. The shapes differ by channel: JSON text, a query string, a bare
 * address or a plain object.
 */
import type { Payment } from './index'

/** What a channel's response is made from. `page` is where the demo's shopper decides about the payment. */
interface Order extends Payment { page: string }

const asText = (value: object) => JSON.stringify(value)

/** What each channel's provider wants to be given: the `data` of a create or pay response. */
export const payloads: Record<string, (order: Order, subPayType?: string) => unknown> = {
  // The time is in whole seconds and sent as text, hence the division.
  WX: ({ paycode }) => asText({
    appId: 'wxdemo',
    partnerId: '1900000109',
    prepayId: paycode,
    package: 'Sign=WXPay',
    nonceStr: 'demo',
    timeStamp: String(Math.floor(Date.now() / 1000)),
    sign: 'DEMO',
  }),
  // URLSearchParams escapes the title, and 45 is written as "45.00".
  ZFB: ({ paycode, money, title }) => new URLSearchParams({ out_trade_no: paycode, total_amount: money.toFixed(2), subject: title, sign: 'demo' }).toString(),
  STRIPE: ({ page }) => page,
  YABAND: ({ page }) => ({ url: page }),
  CYBERSOURCE: ({ page, paycode, money }) => ({
    action: page,
    form: { reference_number: paycode, amount: money.toFixed(2), currency: 'CNY', signature: 'DEMO', bill_to_email: '' },
    country: [{ value: 'CN', name: '中国' }, { value: 'SG', name: '新加坡' }, { value: 'US', name: '美国' }],
  }),
  QK: ({ paycode, money }) => ({ mer_order_no: paycode, order_amt: money.toFixed(2), sign: 'DEMO' }),
  SAND: ({ paycode, money }) => ({ mer_order_no: paycode, order_amt: money.toFixed(2), sign: 'DEMO' }),
  JINQIANBA: ({ paycode }) => asText({ payType: 'CASHIER_WXLITE', originalId: 'gh_demo', data: { payData: `order=${paycode}` } }),
  HJJH: ({ page }) => ({ ra_Code: '100', r6_FrpCode: 'ALIPAY_H5', rc_Result: `<form action="${page}"></form>` }),
  // `jsApi` is JSON text inside JSON text, so it has to be parsed twice. KJ_TRANS_APPLY gets empty
  // data, and any other or missing subtype the page's address.
  FAST: ({ paycode, page }, subPayType) => asText({
    code: '0000',
    message: '',
    data: subPayType === 'WX_LITE_JUMP'
      ? { jsApi: asText({ path: 'pages/pay/index', query: `order=${paycode}` }) }
      : subPayType === 'KJ_TRANS_APPLY' ? {} : { qrData: page },
  }),
}
