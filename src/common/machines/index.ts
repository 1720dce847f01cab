export * from './beer-machines'
export * from './beer-orders'
export * from './vending-orders'
export * from '@/common/utils/figures'
