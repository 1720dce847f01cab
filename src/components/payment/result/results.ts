import type { PageUrl } from '@/common/navigation'

interface Result {
  title: string
  text: string
  /** Where the second button leads, and what it says. */
  button?: string
  path?: PageUrl
  params?: { id?: string }
}

const texts: Record<string, [title: string, text: string]> = {
  0: ['order.订单取消成功', 'order.订单已取消'],
  1: ['order.订单删除成功', 'order.订单已删除'],
  2: ['order.申请成功', 'order.订单已申请退款'],
  3: ['order.收货成功', 'order.订单已完成'],
  4: ['order.支付成功', 'order.恭喜您支付成功'],
}

/** Lists and details of goods orders, and of reservations. */
const pages = {
  goods: { list: '/pages/order/index', details: '/pages/systemPay/order/details/index' },
  reservation: { list: '/pages/order/reservation/index', details: '/pages/order/reservation/details' },
} as const

/** What is said about an order that has reached its end, and where it leads. */
export function resultOf({ type = '0', pageType, id }: { type?: string, pageType?: string, id?: string }): Result {
  const [title, text] = texts[type] ?? texts[0]
  const { list, details } = pages[pageType === '1' ? 'reservation' : 'goods']
  if (pageType === '2') // warehouse orders have no list
    return { title, text, button: 'order.查看订单', path: '/pages/systemPay/yuncang/order/details/index', params: { id } }
  if (type === '1' || pageType === '3') // no list shows a cancelled order, nor a ticket
    return { title, text }
  return type === '4'
    ? { title, text, button: 'order.订单列表', path: list }
    : { title, text, button: 'order.查看订单', path: details, params: { id } }
}
