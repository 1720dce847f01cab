/** What an order's record says, and allows: functions of the record and the present time. */
export * from './actions'
export * from './goods-line'
export * from './refunds'
export * from './rows'
export * from './states'
export * from './tabs'
export * from './texts'
