import { apiClient, apiPath } from '@/common/request'

export interface Category { id: string | number, name: string, icon?: string }

const guests = { auth: false }

/** First-level categories: of the mall, or for type 2 of the stores around the corner. */
export function getCategoryList(data?: { type?: number | string, isPage?: boolean }) {
  return apiClient.get<Category[]>('customer/api/category/list', { data, custom: guests })
}

export function getChildCategories(id: string | number) {
  return apiClient.get<Category[]>(apiPath`customer/api/category/children/${id}`, { custom: guests })
}
