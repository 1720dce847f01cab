import type { CinemaSeat, IssueSpeed } from '@/common/api/movies'
import type { PayMode } from '@/common/api/pay'
import { reactive } from 'vue'
import { buyMovieTicket, previewMovieOrder } from '@/common/api/movies'
import { tabbarPagePath } from '@/common/constants'
import { useRecord } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { answerOpener } from '@/common/navigation/opener'
import { usePayment } from '@/common/payment'
import { isCode } from '@/common/utils/code'
import { $showModal, $toast, $toastApp } from '@/common/utils/feedback'
import { parseJson } from '@/common/utils/json'
import { isAmount } from '@/common/utils/money'

const totalBySpeed = { 0: 'originalPrice', 1: 'fastPriceTotal', 2: 'maxSpeedPriceTotal' } as const

const noRefund = {
  title: '温馨提示',
  content: '电影一经出票不可退款，如有疑问请联系客服，如电影订单一直出票中请在电影开映前联系客服',
  cancelText: '取消',
  confirmText: '已读并支付',
}

/** Prices the seats that the seat map handed over, and buys them. */
export function useTicketOrder({ showId = '', seats }: { showId?: string, seats?: string }) {
  const given = parseJson<CinemaSeat[]>(seats)
  const buySeats = Array.isArray(given) ? given.map(seat => ({ seatId: seat?.seatId })) : []

  const { record: preview, page, load } = useRecord(async () => buySeats.length ? previewMovieOrder({ showId, buySeats }) : { data: undefined })
  const form = reactive({ phone: '', acceptsOtherSeats: true, speed: 0 as IssueSpeed })

  const payment = usePayment({
    // The server lists no ticket orders, and the wallet only those that were paid from it
    list: tabbarPagePath.home,
    listButton: 'order.返回首页',
    subject: () => `tickets ${showId} ${buySeats.map(({ seatId }) => seatId).sort()}`,
    amount: () => preview.value?.[totalBySpeed[form.speed]],
    request: pay => buyMovieTicket(pay, {
      acceptChangeseat: form.acceptsOtherSeats ? 1 : 0,
      phoneNo: form.phone,
      model: form.speed,
      buySeats,
      showId,
      showTime: preview.value?.showTime ?? '',
    }),
    onSent: ({ state }) => state === 'done' && answerOpener('ordered', true),
    successUrl: paycode => `order/success?type=4&pageType=3&id=${encodeURIComponent(paycode)}`,
  })

  let isWarning = false

  async function submit(mode?: PayMode) {
    if (isWarning)
      return
    if (payment.isPaying)
      return payment.resume()
    if (payment.isInDoubt)
      return payment.toList()
    if (!form.phone)
      return $toast('请输入联系手机号码')
    if (!mode)
      return $toastApp($t('nearby.请选择支付方式'))
    if (!isAmount(payment.amount))
      return load()
    isWarning = true
    const isAgreed = isCode(mode.fastPayType, 2) || await $showModal(noRefund)
    isWarning = false
    if (isAgreed)
      await payment.pay(mode)
  }

  return { preview, page, form, payment, submit }
}
