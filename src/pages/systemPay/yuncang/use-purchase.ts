import type { RepertoryQuery } from '@/common/api/warehouse'
import { buyRepertory, previewRepertoryOrder } from '@/common/api/warehouse'
import { useLoad } from '@/common/hooks/use-load'
import { usePayment } from '@/common/payment'
import { orderPage, resultPage } from './order-pages'

/** Buys warehouse stock, once: when there is an order, it is paid on its own page. */
export function usePurchase(query: RepertoryQuery) {
  async function preview() {
    const { repertory, payMoney } = await previewRepertoryOrder(query)
    return repertory && { ...repertory, payMoney }
  }
  const { data: offer, page } = useLoad(preview, { when: 'shown' })

  const payment = usePayment({
    status: 'goods',
    makesOrder: true,
    list: paycode => paycode ? `/pages/${orderPage(paycode)}` : undefined,
    amount: () => offer.value?.payMoney,
    price: async () => (offer.value = await preview())?.payMoney,
    request: fields => buyRepertory(query, fields),
    successUrl: paycode => resultPage(4, paycode),
  })

  return { offer, page, payment }
}
