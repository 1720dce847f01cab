import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { apiClient, apiPath } from '@/common/request'

export interface ArticleCategory { id: string | number, name: string }

export interface Article {
  id: string | number
  /** 1 with a `url` stands on another site. */
  type?: Code
  url?: string
  title: string
  authorName?: string
  views?: number
  date: string
  /** Picture paths, joined with commas. */
  thumbnailPic?: string
  /** HTML. */
  content?: string
  videoUrl?: string
  likes?: number
  isLiked?: Code
}

interface Notice { noticeId: number, noticeTitle: string, createTime: string, noticeContent?: string, title?: string, content?: string }

/** An order that someone placed a moment ago. */
export interface RecentOrder { nickName?: string, userPhoto?: string, remark: string }

const guests = { auth: false }

export function getArticleCategoryList(data?: { isPage?: boolean, type?: number }) {
  return apiClient.getPage<ArticleCategory>('system/api/article/category/list', { data, custom: guests })
}

export function getArticleList(data: PageQuery & { type?: number, categoryId?: string | number, name?: string }) {
  return apiClient.getPage<Article>('system/api/article/list', { data, custom: guests })
}

export function getArticleDetail(id: string | number) {
  return apiClient.get<Article>(apiPath`system/api/article/detail/${id}`, { custom: guests })
}

export const getNoticeList = () => apiClient.getPage<Notice>('system/api/notice/list', { custom: guests })

export function getNoticeDetail(id: string | number) {
  return apiClient.get<Notice>('system/api/notice/details', { data: { id }, custom: guests })
}

export const getRecentOrderTicker = () => apiClient.get<RecentOrder[]>('system/api/page/order/list', { custom: guests })

/** 1 likes it, 0 takes the like back. */
export const likeArticle = (id: Article['id'], state: 0 | 1) =>
  apiClient.post(apiPath`system/api/article/like/${id}`, { data: { state }, custom: { goLogin: true } })
