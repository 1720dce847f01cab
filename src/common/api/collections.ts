import { apiClient, apiPath } from '@/common/request'

/** What is marked: 1 a goods, 2 a store. */
export type CollectionKind = 1 | 2

/** A guest is shown the login page. */
export function collect(data: { targetId: string | number }, kind: CollectionKind) {
  return apiClient.post(apiPath`customer/api/collect/${kind}`, { data, custom: { goLogin: true } })
}

/** `targetId` may name several, joined with commas. */
export function uncollect({ targetId }: { targetId: string | number }, kind: CollectionKind) {
  return apiClient.delete(apiPath`customer/api/collect/${kind}/${targetId}`, { custom: { goLogin: true } })
}
