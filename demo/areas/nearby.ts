import type { Routes } from '../routes'
import { storeReviews } from '../nearby/reviews'
import { findStores, nearbyStoreAsked, storeDetail } from '../nearby/stores'
import { guest, paged } from '../routes'

/** The stores around the corner. */
export const routes: Routes = {
  'GET merchant/customer/nearby/list': guest(request => ({ data: paged(findStores(request), request.data) })),
  'GET merchant/customer/nearby/detail/:id': guest(request => ({ data: storeDetail(request, nearbyStoreAsked(request.params.id)) })),
  'GET product/customer/nearby/evaluate/list': guest(({ world, data }) =>
    paged(storeReviews(world, nearbyStoreAsked(data.storeId)).filter(({ photos }) => !Number(data.hasPhoto) || photos), data)),
}
