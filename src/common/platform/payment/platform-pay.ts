import type { PayResult } from './index'
import { parseJson } from '@/common/utils/json'
// #ifdef H5
import { payInStandIn } from './stand-in.h5'
// #endif

interface WechatOrder { appId: string, nonceStr: string, package: string, partnerId: string, prepayId: string, timeStamp: string, sign: string }

/** What the phone is asked for. The server's order is written for WeChat's web pages, whose names differ. */
export function paymentRequest(payType: 'WX' | 'ZFB', payParams: unknown) {
  if (payType === 'ZFB')
    return { provider: 'alipay' as const, orderInfo: payParams as string }
  const order = parseJson<WechatOrder>(payParams)
  return order && {
    provider: 'wxpay' as const,
    orderInfo: {
      appid: order.appId,
      noncestr: order.nonceStr,
      package: order.package,
      partnerid: order.partnerId,
      prepayid: order.prepayId,
      timestamp: Number(order.timeStamp),
      sign: order.sign,
    },
  }
}

/** Reads the codes that the payment apps put into their messages: "[payment支付宝:6001]用户中途取消". */
export function paymentFailure(message = ''): PayResult {
  const code = /:(-?\d+)\]/.exec(message)?.[1] ?? ''
  if (['-2', '6001', '62001'].includes(code) || /cancel|取消/i.test(message))
    return 'cancelled'
  // The network failed, or the bank is still processing
  return ['6002', '6004', '8000', '62007', '62008'].includes(code) ? 'unclear' : 'refused'
}

/** How long a payment app may take to report, once its user is back. */
const reportMs = 2000

/** Pays in the phone's WeChat or Alipay. A user who leaves these by the app switcher comes back without any report. */
export async function platformPay({ payType, payParams }: { payType: 'WX' | 'ZFB', payParams: unknown }): Promise<PayResult> {
  const request = paymentRequest(payType, payParams)
  if (!request)
    return 'refused'
  const { provider, orderInfo } = request
  // #ifdef APP-PLUS
  return new Promise((resolve) => {
    function awaitReport() {
      uni.offAppShow(awaitReport)
      setTimeout(() => resolve('unclear'), reportMs)
    }
    uni.onAppShow(awaitReport)
    uni.requestPayment({
      provider,
      orderInfo: orderInfo as string, // a record, for WeChat
      success: () => resolve('made'),
      fail: ({ errMsg }) => resolve(paymentFailure(errMsg)),
      complete: () => uni.offAppShow(awaitReport),
    })
  })
  // #endif
  // #ifndef APP-PLUS
  return payInStandIn(JSON.stringify(orderInfo))
  // #endif
}
