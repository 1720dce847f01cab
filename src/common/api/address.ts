import { apiClient } from '@/common/request'

/** Where a shopper wants to have things sent. */
export interface ReceivingAddress {
  id: string | number
  name: string
  phone: string
  /** The region, in words. */
  nameExt?: string
  /** Street, house and door. */
  address?: string
  /** 1: the one that is taken when nobody chooses. */
  isDefaul?: number
}

export const getCustomerAddresses = () => apiClient.get<ReceivingAddress[]>('customer/api/addr')
