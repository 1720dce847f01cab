import type { Order } from '@/common/api/orders'
import { confirmReceipt, getOrderDetail } from '@/common/api/orders'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $goRedirectTo } from '@/common/navigation'
import { orderStates } from '@/common/orders'
import { confirmReceiptWechat } from '@/common/platform/other-apps'
import { isLost } from '@/common/request'
import { isCode } from '@/common/utils/code'
import { $showModal, $toast, $toastApp } from '@/common/utils/feedback'
import { behindMask } from '@/common/utils/loading-mask'
import { wait } from '@/common/utils/wait'

/** Looks an order up until it has changed. The request whose response was lost may still be on its way. */
async function lookUp<Item>(read: () => Promise<{ data?: Item | null }>, hasChanged: (order: Item) => boolean) {
  let found: 'changed' | 'unchanged' | 'unknown' = 'unknown'
  for (let look = 1; look <= 3 && found !== 'changed'; look++) {
    const response = await read().catch(() => undefined)
    if (response?.data)
      found = hasChanged(response.data) ? 'changed' : 'unchanged'
    if (found !== 'changed')
      await wait(1000)
  }
  return found
}

/**
 * Changes an order of any kind, and resolves with whether it has changed. A refusal has been told by then. When the response was lost,
 * nothing is said before the order itself has been read.
 */
export async function changeRecord<Item>(read: () => Promise<{ data?: Item | null }>, send: () => Promise<unknown>, hasChanged: (order: Item) => boolean) {
  const failure = await send().then(() => undefined, reason => reason ?? {})
  if (!failure)
    return true
  if (failure instanceof Error)
    throw failure
  if (!isLost(failure))
    return false
  const found = await behindMask(lookUp(read, hasChanged))
  if (found !== 'changed')
    $toastApp($t(found === 'unchanged' ? 'orders.unchanged' : 'orders.unknown'))
  return found === 'changed'
}

export function changeOrder(id: Order['id'], send: () => Promise<unknown>, hasChanged: (order: Order) => boolean) {
  return changeRecord(() => getOrderDetail(id), send, hasChanged)
}

/** Asks whether the goods have come. WeChat has a confirmation dialog of its own for what was paid there. */
async function hasArrived({ orderPayType, tranId }: Order) {
  if (orderPayType === 'WX' && tranId) {
    const { status, code } = await confirmReceiptWechat(tranId).catch(reason => reason ?? {}) as { status?: string, code?: number }
    if (status === 'fail')
      $toast(status)
    if (code === 500)
      $toast($t('orders.receiptFailed'))
    if (code !== 401)
      return status === 'success'
  }
  return $showModal({ content: $t('order.确认要收货吗') })
}

/** Confirms that an order has arrived, and opens the result page, which leads back to the order by `pageId`. */
export function useReceipt() {
  const [receive] = useSubmit(async (order: Order, pageId: string | number = order.id) => {
    if (!await hasArrived(order))
      return
    const isReceived = await changeOrder(order.id, () => confirmReceipt(order.orderId), now => !isCode(now.receivingStatus, orderStates.toReceive))
    if (isReceived)
      $goRedirectTo('/pages/order/success', { type: 3, id: pageId })
  }, { stays: true })
  return receive
}
