import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { apiClient, apiPath, jsonHeader } from '@/common/request'

type Id = string | number

export interface ForumClass { id: Id, name: string }

interface Liked { hasLike?: Code, likeNumber?: number }

export interface ForumPost extends Liked {
  title?: string
  /** HTML, as its author sent it. */
  content?: string
  commentNumber?: number
}

export interface ForumComment extends Liked { id: Id, userAvatar?: string, userName?: string, content?: string, createTime?: string }

const guests = { auth: false }

export const getForumClassList = () => apiClient.get<ForumClass[]>('customer/forum/class/getList')

/** `images` are the paths of its covers, joined by commas. */
export const addForumPost = (data: { forumClassId: Id, title: string, content: string, images: string }) =>
  apiClient.post('customer/forum/add', { data, header: jsonHeader })

export const getForumPost = (id: Id) => apiClient.get<ForumPost>(apiPath`customer/forum/info/${id}`, { custom: guests })

export const getForumComments = (id: Id, data: PageQuery) =>
  apiClient.getPage<ForumComment>(apiPath`customer/comments/list/${id}`, { data, custom: guests })

export const addForumComment = (data: { content: string, forumId: Id }) => apiClient.post('customer/comments/add', { data, header: jsonHeader })

export const likeForumPost = (id: Id) => apiClient.post(apiPath`customer/forum/like/${id}`)

export const unlikeForumPost = (id: Id) => apiClient.post(apiPath`customer/forum/unlike/${id}`)

export const likeForumComment = (id: Id) => apiClient.post(apiPath`customer/comments/like/${id}`)

export const unlikeForumComment = (id: Id) => apiClient.post(apiPath`customer/comments/unlike/${id}`)
