/*
 * Supplies the reviews of a product: those the visitor wrote, followed by invented earlier ones.
 * The invented ones are not stored but computed again on each call from the product's id, so
 * author, score and text repeat without any state. What the visitor writes is kept per world
 * through `ownReviewsOf`. Texts come from the category first and then from a general list.
 */
import type { GoodsEvaluation } from '../../src/common/api/reviews'
import type { Plain } from '../../src/common/utils/code'
import type { World } from '../world'
import type { Product } from './products'
import { defineState } from '../world'
import { shopper } from './people'
import { dateTime, dayMs } from './time'

export type Review = Plain<GoodsEvaluation>

/** What people say of whatever arrives in a parcel. */
const ofParcels = ['和描述的一样，很满意。', '包装仔细，里外都完好。', '已经推荐给同事了，价格也实在。', '第二次买了，品质一直稳定。', '下单第二天就到，客服回答得很耐心。']

/** What fits everything in a category. */
const ofCategories: Record<string, string[]> = {
  101: ['很新鲜，打开就能闻到果香。', '个头均匀，一个坏的都没有，老人孩子都爱吃。', '甜度刚好，汁水很多。'],
  102: ['比楼下超市新鲜，放了三天还是脆的。', '菜味很足，简单炒一炒就好吃。'],
  103: ['冰袋还没化，很新鲜。', '没有腥味，家里人都说香。'],
  104: ['冰袋还没化，个头很整齐。', '肉质紧实，白灼就很鲜。'],
  201: ['独立包装很方便，放在办公室慢慢吃。', '日期很新，没有坏果。'],
  202: ['味道不腻，配料表也干净。', '包装用心，送长辈也拿得出手。'],
  203: ['香味很足，家里一直吃这款。', '日期很新，封口严实。'],
  204: ['十分钟就能上桌，分量也够。', '咸淡刚好，加个蛋更香。'],
  301: ['香气很足，第二泡更好喝。', '口感顺，不涩，朋友来了都说好。'],
  302: ['每天早上一杯，已经成了习惯。', '香气足，不酸，加奶也好喝。'],
  303: ['麦香很足，冰一下更好喝。', '周末和朋友一起喝，都说不错。'],
  304: ['日期新鲜，孩子每天早上喝一盒。', '奶味浓，不甜，配麦片正好。'],
  401: ['很柔软，洗过也没变形。', '睡了两周才来评价，确实舒服。'],
  402: ['做工细致，没有异味，很好清洗。', '质感比图片还好，每天都在用。'],
  403: ['放在书桌上很搭，客人都问链接。', '比想象中还好看，屋里一下有了生气。'],
  404: ['很实用，家里每个月都要用。', '用了两周才来评价，确实好用。'],
  501: ['很温和，敏感肌用了没有泛红。', '质地清爽，没有黏腻感。'],
  502: ['日常和约会都合适，同事问了牌子。', '很显气质，淡淡的不张扬。'],
  503: ['味道自然，洗完很清爽。', '泡沫细腻，全家都在用。'],
  601: ['版型很正，175cm、70kg 穿 L 码刚好。', '面料厚实，洗了几次没有变形。'],
  602: ['穿着走了一天脚不累。', '尺码标准，透气不闷脚。'],
  603: ['容量比看起来大，出差正好。', '走线整齐，下雨天也不怕。'],
  701: ['声音干净，安静的房间里更明显。', '连接稳定，续航比预想的长。'],
  702: ['手感很好，连上就能用。', '声音很轻，在办公室用不打扰别人。'],
  703: ['一键开关，老人也会用。', '用了一个月没出过问题，放心。'],
  801: ['孩子拿到就不肯放手。', '材质摸着放心，没有味道。'],
  802: ['家里的毛孩子很喜欢。', '养宠物的朋友推荐的，果然不错。'],
  803: ['纸很厚实，钢笔写也不洇。', '开学前买的，孩子很喜欢。'],
  901: ['周末就带出去用了，一个人也能搭。', '收纳袋略紧，叠整齐才装得进去。'],
  902: ['手感扎实，用了一个月还像新的。', '防滑很好，每天都在练。'],
  1101: ['刚出炉就取到了，外酥里软。', '不会太甜，孩子很喜欢。'],
  1102: ['桂花香很自然，冰的热的都好喝。', '到店不用排队，出杯很快。'],
  1103: ['酒很新鲜，两个人吃喝刚好。', '肉烤得很入味，服务也热情。'],
  1201: ['洗得很干净，像新的一样。', '说好三天，两天就洗好了。'],
}

/** What the stores around the corner sell comes in no parcel. */
const textsFor = ({ category }: Product) => [...ofCategories[category] ?? [], ...category.length > 3 ? ['店员很热情，离家也近，会再来。', '和图片上一样，价格实在。'] : ofParcels]

/**
 * Used for unhappy reviews whatever the category, so they must fit any goods.
 */
const complaints = ['东西还行，就是等得久了一点。', '和预期有点差距，不过客服很快给了解决办法。']
/**
 * Position matters: the first two answer happy reviews in turn, the third is kept for unhappy
 * ones.
 */
const replies = ['感谢您的支持，您的满意是我们最大的动力，期待再次光临！', '谢谢您的分享，祝您生活愉快～', '非常抱歉给您带来不便，我们会改进，也为您补发了一张优惠券。']

/** Reviews written before the visitor came; the same goods always has the same ones. */
function earlierReviews(product: Product): Review[] {
  // Ids must be numeric: with NaN here no reviews would be made.
  const seed = Number(product.id)
  const texts = textsFor(product)
  // Goods with fewer than 500 sold have none; others have 12 to 42. Id 1001 gives 7007 % 31 = 1,
  // so 13 reviews.
  return Array.from({ length: product.sold < 500 ? 0 : 12 + seed * 7 % 31 }, (_, i) => {
    // This number picks the shopper and the score. Since 7 and 17 share no factor, exactly one in
    // 17 successive reviews is unhappy.
    const number = seed * 3 + i * 7
    const { name, photo } = shopper(number)
    const isUnhappy = number % 17 === 0
    // Dates count back from the call, so they move with the clock. The steps of 1.7 days outweigh
    // the extra 0 to 8 hours, which keeps the list newest first. A happy review is answered when
    // `i` is a multiple of 4: 0 takes the first reply, 4 the second, 8 the first again. Review 1
    // shows up to two pictures, review 4 one, review 7 up to four.
    return {
      id: `${product.id}${String(i).padStart(3, '0')}`,
      customerHeaderImg: photo,
      customerNickName: name,
      averageScore: isUnhappy ? 3 : number % 4 ? 5 : 4.5,
      createTime: dateTime(Date.now() - (i * 1.7 + seed % 3) * dayMs - number % 9 * 3600_000),
      skuSpec: product.skus[i % product.skus.length].spec,
      content: isUnhappy ? complaints[i % complaints.length] : texts[(i + seed) % texts.length],
      photos: i % 3 === 1 ? product.pictures.slice(0, 1 + i % 4) : undefined,
      hasStoreReply: i % 4 === 0 || isUnhappy ? 1 : 0,
      contentStoreReply: isUnhappy ? replies[2] : i % 4 === 0 ? replies[i / 4 % 2] : undefined,
    }
  })
}

/** What the visitor has written, the newest first. */
export const ownReviewsOf = defineState(() => [] as (Review & { productId: string })[])

/**
 * `goodsRecord` counts this list, so a new review of the visitor raises the total at once.
 */
export const reviewsOf = (world: World, product: Product): Review[] =>
  [...ownReviewsOf(world).filter(({ productId }) => productId === product.id), ...earlierReviews(product)]
