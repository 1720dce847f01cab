/** The rules of the checkout: functions of their data and the present time. */
export * from './coupons'
export * from './deductions'
export * from './delivery-modes'
export * from './delivery-slots'
export * from './lines'
export * from './pickup-hours'
export * from './submission'
