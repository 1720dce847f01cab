import type { Books } from '../../demo/areas/books'

const orderIn = ({ orders }: Books, status: number) => orders.find(order => order.status === status)!.id

/** The first line of an order. */
const line = (orderId: string) => `id=${orderId}1&goodsId=${orderId}1&orderId=${orderId}`

export default {
  'pages/order/refund/index': '',
  'pages/order/refund/details': 'id=5104',
  'pages/order/refund/apply': (books: Books) => line(orderIn(books, 2)),
  'pages/order/comment': (books: Books) => line(orderIn(books, 3)),
  'pages/order/expressInfo': (books: Books) => `orderCode=${orderIn(books, 2)}`,
  'pages/order/form/index': 'type=1',
  'pages/order/form/info': 'id=3101',
  'pages/systemPay/layoutForm/index': 'id=2',
  'pages/systemPay/layoutForm/success': '',
  'pages/systemPay/wallet/recharge': '',
  'pages/systemPay/cybersource/index': '',
  'pages/systemPay/yuncang/previewOrder': 'repertoryId=41&qty=2',
  'pages/systemPay/yuncang/order/details/index': 'id=PAY41010001',
  'pages/payResult/index': '',
}
