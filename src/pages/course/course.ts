import type { Article } from '@/common/api/articles'
import { likeArticle } from '@/common/api/articles'
import { useSubmit } from '@/common/hooks/use-submit'
import { isSet } from '@/common/utils/code'

export type Course = Pick<Article, 'id' | 'views' | 'likes' | 'isLiked'>

/** The list has a number for a course whose likes the server does not count: always the same, and never above its views. */
export function shownLikes({ id, views, likes }: Course) {
  return likes ?? Math.min(Math.floor(((views || 0) + (Number(id) || 0)) % 150) + 10, views || 99_999)
}

/** Counts on from `likes`, the number on screen. */
export function markLiked(course: Course, isLiked: boolean, likes: number) {
  if (isLiked !== isSet(course.isLiked))
    Object.assign(course, { isLiked, likes: Math.max(0, likes + (isLiked ? 1 : -1)) })
}

/** Likes a course, or takes the like back. */
export function useCourseLike() {
  const [toggle] = useSubmit(async (course: Course, likes: number) => {
    await likeArticle(course.id, isSet(course.isLiked) ? 0 : 1)
    markLiked(course, !isSet(course.isLiked), likes)
  }, { stays: true })
  return toggle
}
