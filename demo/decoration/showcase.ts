/*
 * Builds one long page of sample blocks as a flat array, which pages.ts turns into JSON as page
 * 11. A section heading is followed by variants, which puts a caption and a block into the array
 * for each entry of an object; an entry's own options win over the common ones. All this runs
 * once, when the module loads, and poster and disc publish their pictures as they are called.
 * Files are kept by name, so boutiques puts the size into the name: boutique-tent-702x230 and
 * boutique-tent-343x160 would otherwise replace each other.
 */
import type { LayoutItem } from '../../src/common/api/layout'
import type { Ground } from '../pictures'
import { outsideArticle } from '../catalogue/news'
import { products } from '../catalogue/products'
import { picture } from '../pictures'
import { block, gap } from './editor'
import { picked } from './goods'
import { disc } from './line-icons'
import { toCategory, toForm, toGoods, toMiniProgram, toPopup, toScanner, toSite, toTab } from './links'
import { poster } from './posters'
import { pickedStores } from './stores'

/**
 * The same orange as the #fe5c15 in the rich text sample, since fe is 254, 5c is 92 and 15 is 21.
 * A new accent has to be entered in both notations.
 */
const accent = 'rgba(254, 92, 21, 1)'

/**
 * The title goes into the HTML as it is, so a "<" or "&" in it would be read as markup. Keep it
 * alone between the tags: translateResponse finds a known text only where quotes or tags enclose
 * the whole of it.
 */
const section = (title: string) => block('richText', {
  paddingTop: 20,
  paddingBottom: 8,
  text: `<p style="font-size:17px;font-weight:600;">${title}</p>`,
})

/**
 * The caption above one variant, smaller and greyer than a section's heading. Its name is the key
 * of the entry in variants, so renaming a key changes what the page shows.
 */
const sample = (name: string) => block('richText', { paddingTop: 10, paddingBottom: 6, color: 'rgba(144, 147, 153, 1)', text: `<p style="font-size:12px;">${name}</p>` })

/** One sample for each variant of a block, each under its name. */
const variants = (name: string, all: Record<string, object>, common: object = {}): LayoutItem[] =>
  Object.entries(all).flatMap(([title, option]) => [sample(title), block(name, { ...common, ...option })])

/**
 * Each text splits into the arguments that picture takes first: 'strawberry/rose' becomes
 * ['strawberry', 'rose']. The cast is needed because split gives a plain string[], and it also
 * means that the compiler does not check the ground's name here. The order matters: buttons, the
 * imageNav block and the porcelain block pair these with lists of words by index, so moving an
 * entry puts its picture beside another's words.
 */
const photos = (['strawberry/rose', 'teapot/sand', 'tent/mint', 'headphone/lilac', 'bed/sky', 'cookie/cream'] as const)
  .map(art => art.split('/') as [string, Ground])

/**
 * Takes the first pictures of photos, so a count above six still gives six slides. Slide i leads
 * to category (i + 1) * 10: the default three go to 10, 20 and 30, and a fourth to 40.
 */
const slides = (width: number, height: number, count = 3) => photos.slice(0, count).map(([emoji, ground], i) => ({
  url: picture(emoji, ground, width, height),
  link: toCategory(String((i + 1) * 10)),
}))

/**
 * Makes one cell for each height, with a picture 600 wide: cells(600, 600, 300) gives two squares
 * and one picture twice as wide as it is high. The index wraps round, so more cells than photos
 * repeat the pictures. The free grid takes only link and paddings from cells(300)[0] and sets its
 * own picture: columns 2 to 3 with height 80 give 150 * (3 - 2 + 1) = 300 by 160.
 */
const cells = (...heights: number[]) => heights.map((height, i) => ({ url: picture(...photos[i % photos.length], 600, height), link: toCategory('10'), paddingTop: 0, paddingX: 0, paddingBottom: 0 }))

/**
 * Captions and options for variants, which adds the same five goods to each, so that the looks can
 * be compared. They appear in the order written here, because Object.entries moves only keys that
 * are whole numbers to the front. The seven entries become fourteen items of the page.
 */
const goodsLayouts = {
  '大图': { layoutType: 1, storeShow: true },
  '列表': { layoutType: 2 },
  '两列，小图': { layoutType: 3 },
  '两列，大图': { layoutType: 4 },
  '三列': { layoutType: 5 },
  '横向滑动': { layoutType: 6 },
  '居中轮播': { layoutType: 7 },
}

/**
 * The six words match the six photos by position; a seventh photo would get no text until a word
 * is added. The buttonGroup and commonlyIcon samples share this list, so a change shows in both.
 */
const buttons = photos.map(([emoji, ground], i) => ({ text: ['草莓', '茶具', '露营', '耳机', '床品', '零食'][i], url: picture(emoji, ground, 120, 120), link: toCategory('10') }))

/**
 * Ties a link to its popup: toPopup puts this into the linkUrl of a listNav row, and the popup
 * block near the end of the page carries it as uid. Both must use the same value for the row to
 * name that block.
 */
const popupOfShowcase = 'showcase'

/** Pictures with room for their words: the thing on them stands at these percents. */
const boutiques = (width: number, height: number, x: number, y: number) => ([
  ['strawberry', ['#ffe9df', '#ffc9b3'], '产地直采', '奶香草莓'],
  ['teapot', ['#f7efe2', '#e6d5bd'], '手作器物', '一壶好茶'],
  ['tent', ['#e9f9ee', '#bfe9d0'], '周末出发', '山里见'],
] as const).map(([emoji, ground, titleText, subTitleText]) => ({
  titleText,
  subTitleText,
  titleTextColor: 'rgba(96, 98, 102, 1)',
  subTitleTextColor: 'rgba(48, 49, 51, 1)',
  buttonText: '去看看',
  buttonColor: accent,
  buttonTextColor: 'rgba(255, 255, 255, 1)',
  backgroundColor: 'rgba(255, 255, 255, 1)',
  contentUrl: poster(`boutique-${emoji}-${width}x${height}`, width, height, { ground: [...ground], art: [[emoji, x, y, 66]] }),
  link: toCategory('10'),
}))

/** Every kind of link that a block can carry. */
const links = [
  ['页面', toGoods('1001')],
  ['标签页', toTab('cart')],
  ['表单', toForm('1')],
  ['外部网页', toSite(outsideArticle)],
  ['弹窗', toPopup(popupOfShowcase)],
  ['扫一扫', toScanner],
  ['微信小程序', toMiniProgram('gh_demo', 'pages/index')],
  ['没有链接', undefined],
] as const

/**
 * Brings its own goodsList, because the call that uses it passes no common options to variants.
 * The key is the caption above the block.
 */
const nearbyGoods = { 附近商品: { storeType: 2, layoutType: 2, goodsList: picked('9001', '9002') } }

/** Every block in each of its looks: what an owner opens to choose from. */
export const showcase: LayoutItem[] = [
  block('page'),
  block('popAdvertising', {
    openAd: true,
    showType: 1,
    count: 1,
    imgUrl: poster('advertising', 588, 708, { ground: ['#ff9a5a', '#f2501d'], centred: true, title: '会员日双倍积分', subtitle: '每月 8 号 全场好物', art: [['wrapped-gift', 50, 62, 44, -6], ['sparkles', 80, 44, 14], ['coin', 20, 76, 16, 12], ['coin', 82, 82, 12, -12]] }),
    link: toCategory('10'),
  }),
  section('搜索与公告'),
  ...variants('search', { 左对齐: {}, 居中: { textAlign: 'center', address: false, scan: false } }),
  ...variants('searchBanner', { 轮播搜索: { imgList: slides(702, 420) } }),
  ...variants('notice', { 系统公告: {}, 自定内容: { contentType: 2, contentText: '春节期间照常发货，生鲜除外。点这里看全文。', iconType: 1, systemIconType: 1 } }),
  ...variants('classifyTabs', { 商品分类: {}, 自选页面: { pageType: 2, activeIconShow: false, pageList: [{ pageName: '推荐', ...toTab('home') }, { pageName: '水果', ...toCategory('101') }, { pageName: '茶饮', ...toCategory('30') }] } }),

  section('图片'),
  ...variants('imgBanner', {
    '通栏，圆点': { indicatorsType: 0 },
    '通栏，长点': { indicatorsType: 1, indicatorsAlign: 'left' },
    '卡片，短线': { layoutType: 2, indicatorsType: 2 },
    '卡片，长条': { layoutType: 3, indicatorsType: 3 },
    '通栏，页码': { indicatorsType: 4, indicatorsAlign: 'right' },
  }, { imgList: slides(702, 320) }),
  ...variants('image', { 一行一张: { imgList: slides(702, 240, 2) }, 一行两张: { layoutType: 2, imgList: slides(400, 300, 4) } }),
  ...variants('imageNav', { 图文导航: { list: photos.slice(0, 3).map(([emoji, ground], i) => ({ show: true, url: picture(emoji, ground, 230, 226), titleText: ['奶香草莓', '手作茶具', '轻装露营'][i], subTitleText: ['现摘空运', '一人一壶', '周末出发'][i], titleTextColor: 'rgba(48, 49, 51, 1)', subTitleTextColor: accent, backgroundColor: 'rgba(255, 255, 255, 1)', link: toCategory('10') })) } }),
  ...variants('magicCube', {
    自由网格: { list: [[0, 0, 1, 1, 160], [2, 0, 3, 0, 80], [2, 1, 2, 1, 80], [3, 1, 3, 1, 80]].map(([startX, startY, endX, endY, height], i) => ({ ...cells(300)[0], url: picture(...photos[i], 150 * (endX - startX + 1), height * 2), startX, startY, endX, endY, height })) },
    上下两张: { layoutType: 2, list: cells(300, 300) },
    左右两张: { layoutType: 3, list: cells(900, 900) },
    左右三张: { layoutType: 4, list: cells(1200, 1200, 1200) },
    上二下一: { layoutType: 5, list: cells(600, 600, 300) },
    上一下二: { layoutType: 6, list: cells(300, 600, 600) },
    左二右一: { layoutType: 7, list: cells(600, 900, 600) },
    左一右二: { layoutType: 8, list: cells(900, 600, 600) },
    四宫格: { layoutType: 9, list: cells(600, 600, 600, 600) },
  }),
  ...variants('porcelain', { 瓷片: { layoutList: photos.slice(0, 5).map(([emoji, ground], i) => ({ imgUrl: picture(emoji, ground, i ? 240 : 210, i ? 235 : 480), title: ['今日特惠', '好茶', '露营', '数码', '睡眠'][i], subTitle: '去看看', titleColor: 'rgba(48, 49, 51, 1)', subTitleColor: 'rgba(144, 147, 153, 1)', link: toCategory('10') })) } }),
  ...variants('imgAdvert', { 左轮播右图片: { swiperImgList: slides(350, 394), imgList: slides(350, 190, 2), indicatorsType: 3 } }),
  ...variants('hot', {
    热区: {
      img: {
        url: poster('zones', 931, 523, { ground: ['#ffd9b8', '#ff9a5a'], centred: true, title: '一图两用', art: [['shopping-cart', 25, 62, 46], ['shopping-bags', 75, 62, 46]] }),
        hot: [{ left: 0, top: 0, width: 465, height: 523, link: toTab('cart') }, { left: 465, top: 0, width: 466, height: 523, link: toTab('classify') }],
      },
    },
  }),
  ...variants('video', { '视频 16:9': { videoUrl: products.find(({ videoUrl }) => videoUrl)?.videoUrl, coverImgUrl: picture('headphone', 'lilac', 800, 450) } }),

  section('导航'),
  ...variants('buttonGroup', { '图文，圆形': {}, '图文，圆角': { buttonStyleType: 1, rowNumber: 4 }, '只有图片': { buttonType: 1, rowNumber: 6 }, '只有文字': { buttonType: 2, rowNumber: 3 } }, { list: buttons, paddingTop: 0, paddingBottom: 0 }),
  ...variants('commonlyIcon', { '图标组，四列': { titleText: '常用功能' }, '图标组，五列': { rowNumber: 5, titleShow: false } }, { list: buttons }),
  ...variants('listNav', { 每一种链接: { list: links.map(([titleText, link], i) => ({ titleText, link, url: picture(...photos[i % photos.length], 96, 96) })) } }),

  section('商品'),
  ...variants('goodsGroup', goodsLayouts, { goodsList: picked('1001', '3001', '6001', '5001', '4001') }),
  ...variants('goodsGroup', {
    按钮与角标: { layoutType: 4, buttonType: 1, buttonText: '购买', signType: 1, signText: '热卖', styleType: 1 },
    图标按钮与边框: { layoutType: 2, buttonType: 2, styleType: 2, signType: 1, signIconName: 1, signText: '新' },
  }, { goodsList: picked('2001', '6003') }),
  ...variants('goodsGroup', { 分类商品: { goodsType: 2, goodsCategory: { id: '20', name: '粮油零食' }, layoutType: 6 } }),
  ...variants('goodsGroup', nearbyGoods),
  ...variants('goodsTab', { 分页商品: { layoutType: 4, tabList: [
    { title: '水果', goodsType: 2, goodsCategory: { id: '101' }, categoryGoodsNumber: 4 },
    { title: '零食', goodsType: 2, goodsCategory: { id: '20' }, categoryGoodsNumber: 4 },
    { title: '店长推荐', goodsType: 1, goodsList: picked('6001', '3001') },
  ] } }),
  ...variants('goodsRecommend', { 推荐商品: { recommendTitleText: '店长推荐', goodsList: picked('7002', '8001') } }),
  ...variants('goodsLike', { 猜你喜欢: { linkTitleText: '猜你喜欢', goodsNumber: 4 } }),
  ...variants('goodsBanner', { 商品横幅: { titleText: '午后三点', subTitleText: '泡一壶好茶', buttonText: '更多好茶', backgroundColor: 'rgba(250, 243, 231, 1)', goodsType: 2, goodsCategory: { id: '30' }, link: toCategory('30') } }),
  ...variants('boutiqueRecommend', { 整行: { layoutType: 1, list: boutiques(702, 230, 24, 52) }, 两列: { layoutType: 2, list: boutiques(343, 160, 50, 50) }, 一大两小: { layoutType: 3, list: boutiques(343, 172, 62, 62) } }),

  section('活动'),
  ...variants('seckill', { '秒杀，横向滑动': { layoutType: 6 }, '秒杀，列表': { layoutType: 2 } }, { headTitleText: '限时秒杀', buttonText: '秒杀', goodsNumber: 4 }),
  ...variants('collage', { '拼团，列表': { layoutType: 2 }, '拼团，两列': { layoutType: 4 }, '拼团，三列': { layoutType: 5 } }, { headTitleText: '好友拼团', headSubTitleText: '人齐就发货', buttonText: '拼团', goodsNumber: 4 }),

  section('店铺与资讯'),
  ...variants('businessList', { 店铺卡片: { layoutType: 1 }, 店铺与商品: { layoutType: 2 } }, { storeList: pickedStores('1', '3') }),
  ...variants('information', { '资讯，列表': { layoutType: 2 }, '资讯，图片卡片': { layoutType: 1, titleShow: false, classifyType: 3, newsCategoryId: '3' }, '资讯，两列': { layoutType: 4, titleShow: false, classifyType: 3, newsCategoryId: '2' } }),

  section('会员'),
  ...variants('userInfo', { 通栏: { layoutType: 1 }, 卡片: { layoutType: 3, paddingX: 12, iconColor: 'rgba(48, 49, 51, 1)' }, 居中: { layoutType: 4 } }),
  ...variants('blank', { 会员码: { componentsId: 'CashRegisterUserCode' } }, { paddingX: 12, radiusTop: 8, radiusBottom: 8 }),

  section('文字'),
  block('richText', { text: '<p>富文本可以有<b>粗体</b>、<span style="color:#fe5c15">颜色</span>和图片，适合写活动规则。</p>' }),

  block('orderReminder'),
  block('popup', {
    uid: popupOfShowcase,
    img: { url: poster('popup', 600, 760, { ground: ['#86a8f5', '#5272dc'], centred: true, title: '这是一个弹窗', subtitle: '点图片去购物车', art: [['balloon', 50, 60, 44]] }), hot: [{ left: 0, top: 0, width: 345, height: 490, link: toTab('cart') }] },
  }),
  block('fixedButton', { positionY: 30, list: [{ url: disc('shopping-cart-1-line'), link: toTab('cart') }, { url: disc('arrow-up-line'), type: 1 }] }),
  gap(),
  section('全部商品'),
  block('wholeGoods', { layoutType: 4 }),
]
