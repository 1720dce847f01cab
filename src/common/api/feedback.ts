import { apiClient } from '@/common/request'

/** `urls` are the paths of uploaded pictures, joined with commas. */
export function submitFeedback(data: { content: string, urls: string }) {
  return apiClient.post('system/api/opinion', { data, custom: { isLoading: true, showMsg: true } })
}
