export * from './filters'
export * from './store'
export * from './use-nearby-filter'
export * from './use-nearby-stores'
