import { apiClient } from '@/common/request'

export const getCustomerAddresses = () => apiClient.get<any[]>('customer/api/addr')
