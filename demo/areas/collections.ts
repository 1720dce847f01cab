/*
 * Serves the goods and stores that a shopper has marked, and the goods they have looked at. The
 * world keeps ids only, apart from the day of a footprint; the records are built from the
 * catalogue when a list is read, so they show present prices and names. Marking and unmarking are
 * handed to the catalogue, while footprints are removed right here by replacing their list.
 */
import type { FootprintRecord } from '../../src/common/api/collections'
import type { StoreInfo } from '../../src/common/api/stores'
import type { Plain } from '../../src/common/utils/code'
import type { CollectionKind } from '../catalogue/collections'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { collect, collectionsOf, footprintsOf, uncollect } from '../catalogue/collections'
import { productById } from '../catalogue/products'
import { listRecord, productCount } from '../catalogue/records'
import { storeById } from '../catalogue/stores'
import { toPage } from '../decoration/links'
import { paged } from '../routes'

/** What the shopper has marked, and what they have looked at. */
export const routes: Routes = {
  'GET customer/api/collect/1': ({ world, data }) =>
    paged(collectionsOf(world)[1].map(id => listRecord(world, productById(id)!)), data),
  'GET customer/api/collect/2': ({ world, data }) =>
    paged(collectionsOf(world)[2].map(storeById).map((store) => {
      // Every collected id must still lead to a store, as nothing here filters out a missing one.
      // `productCount` is worked out for each reading, unlike the fields copied from the store.
      const { id, name, type, logo, hasOwn, collectedCount } = store!
      return { id, name, type, logo, hasOwn, collectedCount, productCount: productCount(id) } satisfies Plain<StoreInfo>
    }), data),
  'POST customer/api/collect/:kind': ({ world, params, data }) => {
    // The kind comes from the path: 1 stands for goods and 2 for stores, as in the two lists
    // above.
    collect(world, params.kind as CollectionKind, String(data.targetId))
    return { msg: '收藏成功' }
  },
  'DELETE customer/api/collect/:kind/:ids': ({ world, params }) => {
    // Several ids can go at once, joined with commas.
    uncollect(world, params.kind as CollectionKind, params.ids.split(','))
    return { msg: '已取消收藏' }
  },

  'GET customer/api/footprint/list': ({ world, data }) =>
    paged(footprintsOf(world).list.map(({ id, day, productId }): FootprintRecord =>
      ({ id, createTime: day, product: listRecord(world, productById(productId)!) })), data),
  'DELETE customer/api/footprint/clear': ({ world }) => {
    // The list is replaced inside the shared state object, so whoever asks `footprintsOf` later
    // finds it empty.
    footprintsOf(world).list = []
    return {}
  },
  'DELETE customer/api/footprint/:productId': ({ world, params }) => {
    const footprints = footprintsOf(world)
    // Goes by the product, not by the footprint's own id, so the product disappears from every day
    // on which it was seen. A product without footprints changes nothing.
    footprints.list = footprints.list.filter(({ productId }) => productId !== params.productId)
    return {}
  },
}

/**
 * Both entries lead to pages that show the lists above.
 */
export const services: Service[] = [
  { group: 'shopping', text: '我的收藏', icon: 'heart-line', link: toPage('/pages/user/collect/index') },
  { group: 'shopping', text: '浏览足迹', icon: 'history-line', link: toPage('/pages/user/footmark') },
]
