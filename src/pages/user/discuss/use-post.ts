import type { ForumComment } from '@/common/api/forum'
import type { PageQuery } from '@/common/request'
import { onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import * as forum from '@/common/api/forum'
import { usePagingList } from '@/common/hooks/paging'
import { useRecord } from '@/common/hooks/use-load'
import { useSubmit } from '@/common/hooks/use-submit'
import { $goLogin } from '@/common/navigation'
import { useUserStore } from '@/common/stores'
import { isSet } from '@/common/utils/code'

/** A post with its comments, and what a reader does with them. */
export function usePost(id: string) {
  const user = useUserStore()
  const { record: post, page, load } = useRecord(() => forum.getForumPost(id))
  const comments = usePagingList({ api: (query: PageQuery) => forum.getForumComments(id, query), pageSize: 10 })
  const isWriting = ref(false)
  const draft = ref('')

  // A guest who comes back from the login may have liked some of it before
  let wasGuest = user.isGuest()
  onShow(() => {
    if (wasGuest && !user.isGuest())
      Promise.all([load(), comments.handleUpdate()])
    wasGuest = user.isGuest()
  })

  const forUsers = <Args extends unknown[]>(act: (...args: Args) => unknown) => (...args: Args) => user.isGuest() ? $goLogin() : act(...args)

  const [likePost] = useSubmit(async () => {
    await (isSet(post.value?.hasLike) ? forum.unlikeForumPost : forum.likeForumPost)(id)
    await load()
  }, { stays: true })

  const [likeComment] = useSubmit(async (comment: ForumComment) => {
    const hasLike = !isSet(comment.hasLike)
    await (hasLike ? forum.likeForumComment : forum.unlikeForumComment)(comment.id)
    Object.assign(comment, { hasLike, likeNumber: Math.max(0, Number(comment.likeNumber ?? 0) + (hasLike ? 1 : -1)) })
  }, { stays: true })

  const [send, isSending] = useSubmit(async () => {
    const content = draft.value.trim()
    if (!content)
      return
    await forum.addForumComment({ content, forumId: id })
    isWriting.value = false
    draft.value = ''
    load()
    comments.handleRefresh()
  }, { stays: true })

  return {
    post,
    page,
    comments,
    isWriting,
    draft,
    send,
    isSending,
    likePost: forUsers(likePost),
    likeComment: forUsers(likeComment),
    write: forUsers(() => isWriting.value = true),
  }
}
