/*
 * Prepares the articles, notices and recent orders of the demo once, while the module loads.
 * Drafts hold the raw text; `art` turns their picture names into pictures and `html` weaves these
 * between the paragraphs. Dates are counted back from the moment of loading, so the content looks
 * recent but does not move while the process runs. The products must be built first, since the
 * articles' video is taken from them.
 */
import type { Article, ArticleCategory, getNoticeDetail, RecentOrder } from '../../src/common/api/articles'
import type { Plain } from '../../src/common/utils/code'
import type { Ground } from '../pictures'
import type { DataOf } from '../records'
import { storeFile } from '../files'
import { picture } from '../pictures'
import { shopper } from './people'
import { products } from './products'
import { dateTime, dayMs } from './time'

/**
 * Ids run from 1 by position, and the drafts refer to them: reordering the names would move
 * articles to another category.
 */
export const articleCategories = ['平台动态', '好物指南', '吃点好的', '生活灵感'].map((name, i): ArticleCategory => ({ id: String(i + 1), name }))

type Draft = [title: string, categoryId: string, authorName: string, views: number, art: string[], paragraphs: string[]]

/**
 * Newest first: the position gives both the id and the age. The first draft also supplies the
 * title and text of the outside page.
 */
const drafts: Draft[] = [
  ['秋日上新：山野里的一张餐桌', '1', '编辑部', 18234, ['camping/mint', 'pot-of-food/cream'], ['天气转凉，适合把餐桌搬到户外。我们挑了二十件轻便好收纳的露营用品，从帐篷到一只不烫手的杯子。', '活动期间，露营装备满 399 减 60，新人另有专享券。']],
  ['怎么挑一颗好苹果？看这三处', '2', '禾野小集', 9321, ['red-apple/rose', 'green-apple/mint'], ['一看果柄：鲜绿、不干枯，说明采摘不久。', '二看底部：颜色越黄，糖分越足。', '三掂分量：同样大小，越沉水分越多。']],
  ['四十八小时冷链，一盒草莓的旅行', '1', '禾野小集', 6210, ['strawberry/rose', 'delivery-truck/sky'], ['凌晨四点，采摘工戴着头灯进棚。六点，草莓进预冷库。九点，第一车出发。', '全程温度都有记录，收货时扫一扫箱上的码就能看到。']],
  ['一个人的晚餐：十五分钟番茄牛肉面', '3', '灶边记', 15870, ['steaming-bowl/cream', 'tomato/rose'], ['番茄划十字烫皮，切块炒出沙。加水煮开，放面和牛肉包。', '出锅前撒一把葱花，热气腾腾地吃完，今天就算圆满。']],
  ['手冲咖啡入门：先从挂耳开始', '3', '灶边记', 7345, ['hot-beverage/sand', 'beans/cream'], ['水温九十二度，先焖三十秒，再分三次注水。', '觉得苦就降温，觉得酸就磨细。']],
  ['四件套多久洗一次？面料不同答案不同', '2', '棉上云间', 11029, ['bed/sky', 'bubbles/sky'], ['纯棉一到两周，磨毛两到三周。贴身的枕套最好每周换。', '低温漂洗，反面晾晒，颜色更持久。']],
  ['敏感肌换季自救手册', '2', '澄肌研究室', 20456, ['lotus/rose', 'lotion-bottle/rose'], ['停掉刷酸和磨砂，只留洁面、保湿、防晒三步。', '泛红持续一周以上，请及时就医。']],
  ['把阳台变成第二间书房', '4', '棉上云间', 5432, ['potted-plant/mint', 'books/cream', 'light-bulb/cream'], ['一张四十厘米深的窄桌就够了。灯放在惯用手的另一侧，绿植放在视线尽头。']],
  ['给猫换粮的第七天', '4', '豆芽岛', 8123, ['cat-face/cream', 'canned-food/rose'], ['每天多换一成，七天换完。中途软便就退回前一天的比例。']],
  ['周末骑行路线：沿着河走二十公里', '4', '山影衣橱', 3987, ['bicycle/sky', 'national-park/mint'], ['全程平路，适合带孩子。途中有三处补水点，终点的面包店下午两点出炉。']],
  ['关于春节期间发货安排的说明', '1', '客服中心', 2760, ['calendar/rose'], ['除夕至初三，生鲜以外的商品顺延发货。附近门店照常营业，具体以店铺公告为准。']],
  ['写给第一次来的你：新人怎么买最划算', '1', '编辑部', 30218, ['red-envelope/rose', 'shopping-bags/lilac'], ['先到新人专区领券，再看当天的秒杀。拼团两三个人就能成，不用等很久。']],
]

/**
 * Drafts hold these names as plain strings, so the cast hides a misspelt ground from the compiler.
 */
const art = (name: string, width: number, height: number) => picture(...name.split('/') as [string, Ground], width, height)

function html(paragraphs: string[], pictures: string[] = []) {
  // Picture i follows paragraph i, and pictures beyond the last paragraph are left out. The
  // balcony article has three pictures but one paragraph, so its text shows the first, while its
  // thumbnails keep all three.
  return paragraphs.map((text, i) => `<p style="line-height:1.9;margin:14px 0;">${text}</p>${pictures[i] ? `<p><img src="${pictures[i]}" width="100%"></p>` : ''}`).join('')
}

/** The demo has one video, which serves every course. */
const video = products.find(({ videoUrl }) => videoUrl)!.videoUrl

/**
 * The first article is 0.2 days old, the second 2.6. Likes follow from views: 18234 / 90 rounds to
 * 203.
 */
export const articles = drafts.map(([title, categoryId, authorName, views, pictures, paragraphs], i) => ({
  id: String(i + 1),
  type: 2,
  url: '',
  title,
  categoryId,
  authorName,
  views,
  likes: Math.round(views / 90),
  videoUrl: video,
  date: dateTime(Date.now() - (i * 2.4 + 0.2) * dayMs),
  thumbnailPic: pictures.map(name => art(name, 600, 400)).join(),
  content: html(paragraphs, pictures.map(name => art(name, 600, 400))),
} satisfies Plain<Article> & { categoryId: string }))

/** An article that stands on a site of its own. */
export const outsideArticle = storeFile('autumn.html', {
  type: 'text/html; charset=utf-8',
  content: `<!doctype html><meta name="viewport" content="width=device-width"><title>${articles[0].title}</title><body style="font:16px sans-serif;margin:20px">${html(drafts[0][5])}`,
})

/**
 * The ages are 0.4, 1.4 and 2.4 days, so the list must stay newest first.
 */
export const notices = [
  { noticeId: 1, noticeTitle: '生鲜满 99 减 15，正在进行', lines: ['时令水果、新鲜蔬菜、肉禽蛋类均可参加，可与优惠券同享。'] },
  { noticeId: 2, noticeTitle: '部分地区受天气影响，配送可能延迟 1–2 天', lines: ['我们已加派人手，给您带来的不便敬请谅解。订单状态可在“我的订单”中查看。'] },
  { noticeId: 3, noticeTitle: '会员日每月 8 号，积分双倍', lines: ['当天付款的订单，确认收货后积分双倍到账。'] },
].map(({ noticeId, noticeTitle, lines }, i) =>
  ({ noticeId, noticeTitle, noticeContent: html(lines), createTime: dateTime(Date.now() - (i + 0.4) * dayMs) }) satisfies DataOf<typeof getNoticeDetail>)

const moments = ['刚刚', '1分钟前', '3分钟前', '8分钟前', '12分钟前', '20分钟前', '半小时前', '1小时前']

export const recentOrders = moments.map((remark, i) => {
  // Steps of three give shoppers 1, 4, 7 up to 22: eight different names, of whom 4 and 19 have no
  // picture.
  const { name, photo } = shopper(i * 3 + 1)
  return { nickName: name, userPhoto: photo, remark } satisfies RecentOrder
})
