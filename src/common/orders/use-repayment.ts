import type { Order } from '@/common/api/orders'
import type { PagePath } from '@/common/navigation'
import { getOfflinePayDetail, repayOrder } from '@/common/api/orders'
import { useSubmit } from '@/common/hooks/use-submit'
import { $goTo } from '@/common/navigation'
import { payableOrder, usePayment } from '@/common/payment'
import { isCode } from '@/common/utils/code'
import { $fullLink } from '@/common/utils/tools'
import { canPay } from './actions'

/** An order of goods, or the one beneath a reservation. */
export type PayableOrder = Pick<Order, 'orderId' | 'payId'> & Partial<Pick<Order, 'orderMoneyPay' | 'receivingStatus' | 'orderPayType'>>

/** Where a payment leads, by what was ordered. */
const pages = {
  goods: { list: '/pages/order/index', orderUrl: 'order/index?type=1', result: 'order/success?type=4' },
  reservation: { list: '/pages/order/reservation/index', orderUrl: 'order/reservation/index', result: 'order/success?type=4&pageType=1' },
} as const

interface RepaymentOptions {
  /** The order on screen. */
  order: () => PayableOrder | undefined
  /** Reads it again, right before it is paid. A failure rejects. */
  refresh: () => Promise<unknown>
  kind?: keyof typeof pages
}

/** Pays an order that was left unpaid. */
export function useRepayment({ order, refresh, kind = 'goods' }: RepaymentOptions) {
  const { list, orderUrl, result } = pages[kind]

  function amount() {
    const now = order()
    return now && canPay(now) ? now.orderMoneyPay : undefined
  }

  return usePayment({
    status: 'goods',
    list,
    paysFor: () => payableOrder(order()!),
    amount,
    price: () => refresh().then(amount),
    request: ({ payword, ...fields }) => repayOrder(order()!.orderId, { ...fields, password: payword }),
    successUrl: (paycode): PagePath => `${result}&id=${encodeURIComponent(paycode)}`,
    orderUrl,
  })
}

/** Shows the proof of a bank transfer, or the page on which it is handed in. */
export function useTransferProof() {
  const [showProof] = useSubmit(async (payId: string) => {
    const { data } = await getOfflinePayDetail(payId)
    if (data?.voucherUrl && !isCode(data.state, 0))
      uni.previewImage({ urls: data.voucherUrl.split(',').map($fullLink) })
    else
      $goTo('/pages/offlinePay', { code: payId })
  }, { stays: true })
  return showProof
}
