export { mayCancel, payableOrder } from './earlier-payments'
export { useMoneyForm } from './use-money-form'
export { usePayment } from './use-payment'
export type { Payment } from './use-payment'
