export * from './rules'
export * from '@/common/utils/figures'
