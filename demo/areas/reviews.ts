/*
 * Lists the reviews of a product, on request just those with photos, and sums them up for the page
 * header.
 */
import type { Routes } from '../routes'
import { productAsked } from '../catalogue/products'
import { reviewsOf } from '../catalogue/reviews'
import { guest, paged } from '../routes'

/** What buyers say about a goods. */
export const routes: Routes = {
  'GET product/customer/evaluate/list': guest(({ world, data }) =>
    paged(reviewsOf(world, productAsked(data.productId)).filter(review => !Number(data.hasPhoto) || review.photos), data)),
  'GET product/customer/evaluate/list/statictics': guest(({ world, data }) => {
    const all = reviewsOf(world, productAsked(data.productId))
    // Four points or more count as satisfied. The ratio is a percentage with one decimal: 2 of 3
    // reviews give 667 / 10 = 66.7. A product without reviews gets 100 instead of a division by
    // zero.
    const content = all.filter(review => review.averageScore >= 4).length
    return {
      data: {
        totalCount: all.length,
        photoCount: all.filter(review => review.photos).length,
        satisfactionRatio: all.length ? Math.round(content / all.length * 1000) / 10 : 100,
      },
    }
  }),
}
