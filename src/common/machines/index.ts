export * from './figures'
export * from './rules'
