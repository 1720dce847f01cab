/*
 * Serves the shop's articles and notices and the ticker of recent orders. The texts are shared by
 * all worlds. What a world owns is the set of article ids it has liked, which the like route
 * changes and `withLike` merges into an article whenever one is read. The lists leave out the long
 * text, which the detail routes return.
 */
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import type { World } from '../world'
import { articleCategories, articles, notices, outsideArticle, recentOrders } from '../catalogue/news'
import { toPage } from '../decoration/links'
import { guest, paged, Refusal } from '../routes'
import { defineState } from '../world'

const likedOf = defineState(() => new Set<string>())

/**
 * The like is added to the article's fixed number on each read: 120 becomes 121, and 120 again
 * once the like is withdrawn. The result is a copy, so the shared article keeps its number.
 */
function withLike(world: World, article: typeof articles[number]) {
  const isLiked = likedOf(world).has(article.id)
  return { ...article, isLiked, likes: article.likes + Number(isLiked) }
}

/** What the shop writes: articles, notices, and the ticker of recent orders. */
export const routes: Routes = {
  'GET system/api/article/category/list': guest(() => ({ data: { rows: articleCategories, total: articleCategories.length } })),
  'GET system/api/article/list': guest(({ world, data, headers }) => {
    const found = articles.filter(({ categoryId, title }) =>
      (!data.categoryId || categoryId === String(data.categoryId)) && title.includes(String(data.name ?? '').trim()))
    // Compares by identity, so it has to run on the catalogue's own objects, before `withLike`
    // copies them. It means the first article of the catalogue, not the first one found: a search
    // that leaves that article out yields no outside link.
    const linked = found.map(article => article === articles[0] ? { ...article, type: 1, url: `http://${headers.host}${outsideArticle}` } : article)
    return { data: paged(linked.map(article => withLike(world, article)).map(({ content: _, ...article }) => article), data) }
  }),
  'GET system/api/article/detail/:id': guest(({ world, params }) => {
    const article = articles.find(({ id }) => id === params.id)
    if (!article)
      throw new Refusal('文章不存在')
    return { data: withLike(world, article) }
  }),
  'POST system/api/article/like/:id': ({ world, params, data }) => {
    // Sets the state that is asked for and does not toggle it, so a repeated request changes
    // nothing.
    likedOf(world)[Number(data.state) ? 'add' : 'delete'](params.id)
    return {}
  },

  'GET system/api/notice/list': guest(() => ({ rows: notices.map(({ noticeContent: _, ...notice }) => notice), total: notices.length })),
  'GET system/api/notice/details': guest(({ data }) => {
    // Notice ids are numbers and the request's id may be text, hence the conversion. Article ids
    // are compared as text.
    const notice = notices.find(({ noticeId }) => noticeId === Number(data.id))
    if (!notice)
      throw new Refusal('公告不存在')
    return { data: notice }
  }),
  'GET system/api/page/order/list': guest(() => ({ data: recentOrders })),
}

export const services: Service[] = [
  { group: 'content', text: '资讯中心', icon: 'news-line', link: toPage('/pages/information/index') },
  { group: 'content', text: '好物指南', icon: 'book-2-line', link: toPage('/pages/information/classify?id=2') },
  { group: 'content', text: '商学院', icon: 'mortarboard-line', link: toPage('/pages/course/index') },
]
