import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { apiClient } from '@/common/request'

export interface GoodsEvaluation {
  id: string
  customerHeaderImg?: string
  customerNickName: string
  /** 0 to 5. */
  averageScore: number
  createTime: string
  skuSpec?: string
  content: string
  photos?: string[]
  hasStoreReply?: Code
  contentStoreReply?: string
}

/** What a buyer says in a review. Scores run from 1 to 5; `photos` are URLs joined by commas. */
export interface ReviewFields { descScore: number, serviceScore: number, content: string, hasAnonym: 0 | 1, photos?: string }

interface EvaluationStatistics { totalCount: number, photoCount: number, satisfactionRatio: number }

const guests = { auth: false }

/** `hasPhoto` 1: only reviews with pictures. */
export function getGoodsEvaluationList(data: PageQuery & { productId: string | number, hasPhoto?: 1 }) {
  return apiClient.getPage<GoodsEvaluation>('product/customer/evaluate/list', { data, custom: guests })
}

export function getEvaluationStatistics(data: { productId: string | number }) {
  return apiClient.getSummary<EvaluationStatistics>('product/customer/evaluate/list/statictics', { data, custom: guests })
}

export function evaluateOrderGoods(data: ReviewFields & { deliveryScore: number, orderDeputyId?: string }) {
  return apiClient.post('order/api/main/deputy/orderEvaluate', { data, custom: { showMsg: true, isLoading: true } })
}
