import type { FormAnswer, FormDefinition } from './forms'
import type { PayFields, PayResponse } from './pay'
import type { PageQuery } from '@/common/request'
import type { Amount } from '@/common/utils/money'
import { apiClient, jsonHeader } from '@/common/request'
import { recordsOf } from '@/common/utils/records'

export interface LayoutFormAnswers { subType: 1, formId: string, list: FormAnswer[] }

/** A form that was handed in. */
export interface FormOrder {
  id: string | number
  formTitle?: string
  orderId?: string
  createTime?: string
  payMoney?: Amount
  /** The form with its answers: a `GoodsFormJson`. Lists leave it out. */
  formJson?: string
}

const asJson = { header: jsonHeader, custom: { isLoading: true } }

/** A form of the platform's own, which belongs to no goods. */
export async function getLayoutForm(formId: string) {
  const answer = await apiClient.get<FormDefinition | undefined>('customer/api/sysform/get', { data: { formId } })
  return { ...answer, data: answer.data && { ...answer.data, formOptions: recordsOf(answer.data.formOptions) } }
}

/** Says what the answers cost, and keeps nothing. */
export const browseLayoutForm = (data: LayoutFormAnswers) =>
  apiClient.post<{ subFormDto?: { totalPrice?: Amount } } | null>('customer/api/sysform/browse', { data, ...asJson })

/** A form that costs nothing goes without pay fields. */
export const submitLayoutForm = (data: LayoutFormAnswers & Partial<PayFields>): Promise<PayResponse> =>
  apiClient.post('customer/api/sysform/sub', { data, ...asJson })

export const getFormOrderList = (query: PageQuery) => apiClient.getPage<FormOrder>('customer/api/sysform/order/list', { data: query })

export const getFormOrder = (id?: string) => apiClient.get<FormOrder>('customer/api/sysform/order/get', { data: { id } })
