/** Everything that the demo's shoppers have ordered, and how an order comes about. */
export { createOrder, orderAsked, orderCounts, ordersOf, payOrders } from './create'
export * from './order'
export { refundOrder } from './refund'
