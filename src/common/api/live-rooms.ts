/*
 * Fetches live rooms a page at a time; a row's type promises nothing but its `roomid`.
 */
import type { PageQuery } from '@/common/request'
import { apiClient } from '@/common/request'

export interface LiveRoom { roomid: number | string, coverImg?: string, name?: string, anchorName?: string }

export const getLiveRoomList = (data: PageQuery) => apiClient.getPage<LiveRoom>('customer/api/live/rooms', { data })
