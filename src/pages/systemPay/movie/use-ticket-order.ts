import type { CinemaSeat, IssueSpeed } from '@/common/api/movies'
import type { PayMode } from '@/common/api/pay'
import { reactive } from 'vue'
import { buyMovieTicket, previewMovieOrder } from '@/common/api/movies'
import { useLoad } from '@/common/hooks/use-load'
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

  const ask = async () => buySeats.length ? (await previewMovieOrder({ showId, buySeats })).data : undefined
  const { data: preview, page, load } = useLoad(ask)
  const form = reactive({ phone: '', acceptsOtherSeats: true, speed: 0 as IssueSpeed })

  const total = () => preview.value?.[totalBySpeed[form.speed]]

  // No list shows a ticket order: its pages hold samples
  const payment = usePayment({
    status: 'goods',
    paysFor: () => ({ subject: `tickets ${showId} ${buySeats.map(({ seatId }) => seatId).sort()}` }),
    amount: total,
    async price() {
      preview.value = await ask()
      return total()
    },
    request: pay => buyMovieTicket(pay, {
      acceptChangeseat: form.acceptsOtherSeats ? 1 : 0,
      phoneNo: form.phone,
      model: form.speed,
      buySeats,
      showId,
      showTime: preview.value?.showTime ?? '',
    }),
    onAccepted: () => answerOpener('ordered', true),
    successUrl: () => 'order/success?type=4&pageType=3',
  })

  const submit = (mode?: PayMode) => payment.onTap(async () => {
    if (!form.phone)
      return $toast('请输入联系手机号码')
    if (!mode)
      return $toastApp($t('nearby.请选择支付方式'))
    if (!isAmount(payment.amount))
      return load()
    if (isCode(mode.fastPayType, 2) || await $showModal(noRefund))
      await payment.pay(mode)
  })

  return { preview, page, form, payment, submit }
}
