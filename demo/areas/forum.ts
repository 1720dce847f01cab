/*
 * Runs a small forum in memory, with one prepared post per visitor and a map of written posts
 * shared by all visitors. Routes find their post or comment through `postAsked` and
 * `commentAsked`, which refuse unknown ids, change the found object in place, and answer with
 * copies made by `shown`. Likes work alike for posts and comments, so `likeRoutes` makes both
 * pairs of routes from a path and a finder.
 */
import type { ForumClass, ForumComment, ForumPost } from '../../src/common/api/forum'
import type { Plain } from '../../src/common/utils/code'
import type { Service } from '../decoration/services'
import type { DemoRequest, Routes } from '../routes'
import type { World } from '../world'
import { shopperOf } from '../account/shopper'
import { shopper } from '../catalogue/people'
import { hoursFromNow } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { picture } from '../pictures'
import { guest, isShopper, paged, Refusal } from '../routes'
import { defineState, worldById } from '../world'

/** `likes` are those from before the demo opened, `likedBy` the worlds of the rest. */
interface Likeable { id: string, likes: number, likedBy: Set<string> }
type Comment = Likeable & Required<Pick<ForumComment, 'userAvatar' | 'userName' | 'content' | 'createTime'>>
type Post = Likeable & Required<Pick<ForumPost, 'title' | 'content'>> & { comments: Comment[] }

const classes = ['好物分享', '美食日记', '居家生活', '问答互助'].map((name, i): ForumClass => ({ id: i + 1, name }))

const remarks = ['看饿了，周末就试试', '蓝莓要先洗再冻吗？', '同款酸奶碗，加点燕麦更顶饱', '颜色也太好看了', '已下单，坐等到货', '冷冻之后口感像冰沙', '求碗的链接', '给孩子做了，吃得干干净净', '蜂蜜换成枫糖也不错', '收藏了', '五分钟真的够', '写得好细致，谢谢分享']

/**
 * One counter numbers both posts and comments for all visitors. It starts above the prepared ids,
 * '1' for the post and '1' to '12' for its comments, so new ids cannot clash with them.
 */
let lastId = 100
/** Those that visitors wrote: anybody may read them. */
const written = new Map<string, Post>()

/** What a visitor finds at first, and what they wrote last, under any of their accounts. */
const forumOf = defineState((): { first: Post, latest?: Post } => ({
  first: {
    id: '1',
    title: '五分钟蓝莓酸奶碗，连吃一周不腻',
    content: `<p>工作日的早餐越简单越好。前一晚把蓝莓冻上，早上只要三步：</p><ol><li>半碗<strong>无糖酸奶</strong>打底</li><li>铺一把蓝莓、几片香蕉</li><li>撒坚果，淋一小勺蜂蜜</li></ol><p><img src="${picture('blueberries', 'lilac', 600, 360)}" width="100%"></p><p>果霜别搓掉，轻轻冲一下就好。</p>`,
    likes: 326,
    likedBy: new Set(),
    comments: remarks.map((content, i) => {
      const { photo: userAvatar, name: userName } = shopper(i + 2)
      // The squared step spreads comments out with age: the first is 0.2 hours old, the fourth 0.2
      // + 9 * 1.7 = 15.5 hours. This puts the newest first, the order that adding a comment keeps
      // up.
      return { id: String(i + 1), userAvatar, userName, content, createTime: hoursFromNow(-0.2 - i * i * 1.7), likes: i * 7 % 11, likedBy: new Set() }
    }),
  },
}))

/**
 * The part of the world's id before '_' is shared by a visitor's accounts, so 'a_b' and 'a' both
 * lead to the forum of 'a'.
 */
const visitorsForum = (world: World) => forumOf(worldById(world.id.split('_')[0]))

/** The app has no list of posts: the shop's owner links to "latest". */
function postAsked(world: World, id: unknown) {
  // Until the visitor has written a post, "latest" means the prepared one.
  const { first, latest = first } = visitorsForum(world)
  // The prepared post exists once per visitor and is not in `written`, so its id has to be checked
  // apart from the map.
  const post = id === 'latest' ? latest : String(id) === first.id ? first : written.get(String(id))
  if (!post)
    throw new Refusal('帖子不存在')
  return post
}

function commentAsked(world: World, id: unknown) {
  // Prepared comment ids repeat from visitor to visitor. Searching only this visitor's own
  // prepared post, plus the shared ones, keeps a like for comment '3' on the right copy.
  const comment = [visitorsForum(world).first, ...written.values()].flatMap(({ comments }) => comments).find(comment => comment.id === id)
  if (!comment)
    throw new Refusal('评论不存在')
  return comment
}

function shown<Item extends Likeable>({ likes, likedBy, ...item }: Item, request: DemoRequest) {
  // Likes are kept by the full world id, so two accounts of one visitor count separately. Someone
  // who is not signed in as a shopper sees the total but no like of their own.
  const hasLike = isShopper(request) && likedBy.has(request.world.id)
  const shownLikes: Plain<Pick<ForumPost, 'likeNumber' | 'hasLike'>> = { likeNumber: likes + likedBy.size, hasLike }
  return { ...item, ...shownLikes }
}

function likeRoutes(path: string, find: (world: World, id: unknown) => Likeable): Routes {
  const change = (likes: boolean) => ({ world, params }: DemoRequest) => {
    const { likedBy } = find(world, params.id)
    // Liking needs an absent entry and unliking a present one. The refusal therefore comes when
    // the set already is in the state that is asked for.
    if (likedBy.has(world.id) === likes)
      throw new Refusal(likes ? '您已点过赞' : '您还没有点赞')
    likedBy[likes ? 'add' : 'delete'](world.id)
    return {}
  }
  return { [`POST ${path}/like/:id`]: change(true), [`POST ${path}/unlike/:id`]: change(false) }
}

/** What shoppers write. It is kept and handed out as it came. */
export const routes: Routes = {
  'GET customer/forum/class/getList': () => ({ data: classes }),
  'POST customer/forum/add': ({ world, data: { forumClassId, title, content, images } }) => {
    if (!classes.some(({ id }) => id === Number(forumClassId)) || !title || title.length > 20 || !content || !images)
      throw new Refusal('请完善帖子内容')
    const post: Post = { id: String(++lastId), title, content, likes: 0, likedBy: new Set(), comments: [] }
    // The map and `latest` hold the same object, so comments and likes reach one post whether it
    // is opened by its id or as "latest".
    written.set(post.id, visitorsForum(world).latest = post)
    return { msg: '发布成功' }
  },
  'GET customer/forum/info/:id': guest((request) => {
    const { comments, ...post } = postAsked(request.world, request.params.id)
    return { data: { ...shown(post, request), commentNumber: comments.length } satisfies Plain<ForumPost> }
  }),
  'GET customer/comments/list/:id': guest(request =>
    paged(postAsked(request.world, request.params.id).comments.map(comment => shown(comment, request)), request.data)),
  'POST customer/comments/add': ({ world, data: { forumId, content } }) => {
    if (!content)
      throw new Refusal('请输入评论内容')
    const { nickname, photo } = shopperOf(world)
    const comment = { userAvatar: photo, userName: nickname, content, createTime: hoursFromNow(0) }
    // New comments go to the front because the list is paged in stored order.
    postAsked(world, forumId).comments.unshift({ id: String(++lastId), ...comment, likes: 0, likedBy: new Set() })
    return {}
  },
  ...likeRoutes('customer/forum', postAsked),
  ...likeRoutes('customer/comments', commentAsked),
}

export const services: Service[] = [
  { group: 'content', text: '最新帖子', icon: 'chat-4-line', link: toPage('/pages/user/discuss/info?id=latest') },
  { group: 'content', text: '发布帖子', icon: 'edit-2-line', link: toPage('/pages/user/discuss/add') },
]
