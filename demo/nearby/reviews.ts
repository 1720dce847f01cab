/*
 * Supplies the reviews of a store: invented past ones, derived from the store's id and score,
 * after those that the visitor has written. Only the visitor's are kept, in state that belongs to
 * the world: `addStoreReview` puts them there and `storeReviews` picks out those of the store
 * asked for. The past ones use no randomness, so that a store shows the same number, names and
 * texts on each call.
 */
import type { Review } from '../catalogue/reviews'
import type { Store } from '../catalogue/stores'
import type { World } from '../world'
import { shopperOf } from '../account/shopper'
import { shopper } from '../catalogue/people'
import { dateTime, hoursFromNow } from '../catalogue/time'
import { picture } from '../pictures'
import { defineState } from '../world'
import { premisesOf } from './places'

const praise = [
  '离家近，下楼就到，已经是常客了。',
  '店里收拾得很干净，老板记得我的喜好。',
  '朋友推荐来的，果然没让人失望，下次带家里人来。',
  '价格实在，线上买单也方便。',
  '周末人多，等了一会儿，不过值得。',
  '店员很有耐心，问什么都答得清楚。',
  '开了好几年，水准一直没变。',
]

/** The visitor's own reviews, the newest first. */
const ownReviewsOf = defineState(() => [] as (Review & { storeId: string })[])

type NewReview = Pick<Review, 'averageScore' | 'content' | 'photos' | 'skuSpec'>

export function addStoreReview(world: World, storeId: string, review: NewReview, { isAnonymous = false } = {}) {
  const own = ownReviewsOf(world)
  const { nickname, photo } = isAnonymous ? { nickname: '匿名用户', photo: '' } : shopperOf(world)
  own.unshift({
    ...review,
    storeId,
    id: `own${own.length + 1}`,
    customerNickName: nickname,
    customerHeaderImg: photo,
    createTime: dateTime(Date.now()),
    hasStoreReply: 0,
  })
}

export function storeReviews(world: World, store: Store): Review[] {
  const seed = Number(store.id)
  // Gives 8 to 54 reviews: for store 48, 48 * 13 % 47 is 13, which makes 21.
  const past = Array.from({ length: 8 + seed * 13 % 47 }, (_, i): Review => {
    // Steps of 3 run through all ten last digits, which the score below relies on: with a store
    // score of 4.8, digits 0 to 7 give 5 and the others 4, so ten reviews in a row average 4.8.
    const number = seed * 5 + i * 3
    const { name, photo } = shopper(number)
    return {
      id: `${store.id}${String(i).padStart(3, '0')}`,
      customerHeaderImg: photo,
      customerNickName: i % 7 === 2 ? `1390731${1000 + number}` : name,
      averageScore: number % 10 < (store.scores[0] - 4) * 10 ? 5 : 4,
      createTime: hoursFromNow(-i * 41 - seed % 9 - 2),
      skuSpec: i % 2 ? '到店买单' : '',
      content: praise[(i + seed) % praise.length],
      photos: i % 3 === 1 ? premisesOf(store.id).art.slice(0, 1 + i % 4).map(emoji => picture(emoji, 'sand')) : undefined,
      hasStoreReply: i % 4 ? 0 : 1,
      contentStoreReply: i % 4 ? undefined : '谢谢惠顾，路过的时候再进来坐坐。',
    }
  })
  return [...ownReviewsOf(world).filter(({ storeId }) => storeId === store.id), ...past]
}
