/** The rules of booking a service and of time cards. */
export * from './reservations'
export * from './schedule'
export * from './time-cards'
