import type { World } from '../world'
import type { Product } from './products'
import { defineState } from '../world'
import { shopper } from './people'
import { dateTime, dayMs } from './time'

export interface Review {
  id: string
  customerHeaderImg: string
  customerNickName: string
  averageScore: number
  createTime: string
  skuSpec: string
  content: string
  /** Absent when there are none. */
  photos?: string[]
  hasStoreReply: 0 | 1
  contentStoreReply?: string
}

/** What people say, by the first digit of the category. */
const praise: Record<string, string[]> = {
  1: ['很新鲜，冰袋还没化，打开就能闻到香味。', '个头均匀，一个坏的都没有，家里老人孩子都爱吃。', '早上下单晚上就到了，比楼下超市新鲜，价格也实在。', '分量足，称了一下还多出一点。已经推荐给同事了。', '口感不错，就是外箱有点压瘪，里面倒是完好。', '第三次回购，品质一直很稳定。'],
  2: ['独立包装很方便，放在办公室慢慢吃。', '味道清爽不腻，配料表也干净。', '拿到手日期很新，口感和店里买的一样。', '孩子放学回来先找它，得藏起来一点。', '咸淡刚好，就是吃完一包还想再来一包。', '包装用心，送长辈也拿得出手。'],
  3: ['香气很足，第二泡更好喝。', '日期新鲜，包装严实，一瓶没破。', '每天早上一杯，已经成了习惯。', '口感顺，不涩，朋友来了都说好。', '味道偏淡，喜欢浓一点的可以多放些。'],
  4: ['质感比图片还好，放在家里很搭。', '做工细致，没有异味，洗过一次也没变形。', '尺寸刚好，客服回答得很耐心。', '用了两周才来评价，确实好用。', '颜色比想象中浅一点，不过也好看。', '搬新家买的，客人都问链接。'],
  5: ['很温和，敏感肌用了没有泛红。', '质地清爽，推开就吸收，没有黏腻感。', '味道淡淡的，很舒服，会继续用。', '用完半瓶来评价，皮肤稳定了不少。', '送的小样很实用，出差正好带着。'],
  6: ['版型很正，175cm、70kg 穿 L 码刚好。', '面料厚实，洗了几次没有变形。', '尺码偏大一点，客服建议选小一码，果然合适。', '穿着走了一天脚不累，颜色也好搭。', '做工对得起价格，线头很少。'],
  7: ['手感很好，连接稳定，续航比预想的长。', '声音干净，安静的房间里更明显。', '包装讲究，说明书写得清楚，上手很快。', '用了一个月没出过问题，放心。', '灯光柔和，孩子写作业眼睛不累。'],
  8: ['孩子拿到就不肯放手，边角很圆润。', '材质摸着放心，没有味道。', '我家猫闻了闻就开吃，难得不挑。', '做工精细，送给朋友家宝宝的，很喜欢。', '字刻得很清楚，边缘也不刮手。'],
  9: ['周末就带出去用了，搭起来真的很快。', '手感扎实，室外也耐用。', '重量合适，一个人拿没有压力。', '收纳袋略紧，叠整齐才装得进去。'],
}

const complaints = ['东西还行，物流慢了两天。', '和预期有点差距，不过客服很快给了解决办法。']
const replies = ['感谢您的支持，您的满意是我们最大的动力，期待再次光临！', '谢谢您的分享，祝您生活愉快～', '非常抱歉给您带来不便，我们已联系快递改进，也为您补发了一张优惠券。']

/** Reviews written before the visitor came; the same goods always has the same ones. */
function earlierReviews(product: Product): Review[] {
  const seed = Number(product.id)
  const texts = praise[product.category[0]]
  return Array.from({ length: product.sold < 500 ? 0 : 12 + seed * 7 % 31 }, (_, i) => {
    const number = seed * 3 + i * 7
    const { name, photo } = shopper(number)
    const isUnhappy = number % 17 === 0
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

export const reviewsOf = (world: World, product: Product): Review[] =>
  [...ownReviewsOf(world).filter(({ productId }) => productId === product.id), ...earlierReviews(product)]
