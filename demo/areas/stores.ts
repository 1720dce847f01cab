/*
 * Answers questions about the stores of the mall: one store's details, the search, the pickup
 * list, the chat link and the goods groups. Requests that name a store go through storeAsked,
 * which refuses an unknown id. Groups without a pid count as top level, and they are what a
 * request without a pid receives.
 */
import type { FoundStore, StoreInfo } from '../../src/common/api/stores'
import type { Plain } from '../../src/common/utils/code'
import type { Store } from '../catalogue/stores'
import type { DemoRequest, Routes } from '../routes'
import { hasCollected } from '../catalogue/collections'
import { listRecord, productCount } from '../catalogue/records'
import { findGoods } from '../catalogue/search'
import { stores as allStores, storeById } from '../catalogue/stores'
import { imIdOf, linkIdOf } from '../chat/conversations'
import { guest, isShopper, paged, Refusal } from '../routes'

function storeAsked(id: unknown) {
  const store = storeById(id)
  if (!store)
    throw new Refusal('店铺不存在')
  return store
}

/**
 * groupings and scores are taken out of the answer; groups have a route of their own. Someone who
 * is not signed in has no collection to look in and gets 0 for hasCollected.
 */
function storeRecord(request: DemoRequest, { groupings: _, scores: __, ...store }: Store) {
  return {
    ...store,
    customShareImg: store.logo,
    productCount: productCount(store.id),
    hasCollected: isShopper(request) ? hasCollected(request.world, '2', store.id) : 0,
  } satisfies Plain<StoreInfo>
}

/** Stores of the mall, and what all stores have in common. */
export const routes: Routes = {
  'GET customer/api/store/info': guest(request => ({ data: storeRecord(request, storeAsked(request.data.id)) })),
  'GET customer/api/store/search': guest(({ world, data }) => {
    // An empty keyword is contained in every text, so it finds every store of type 1.
    const keyword = String(data.keyword ?? '').trim()
    const found = allStores.filter(store => store.type === 1).flatMap((store) => {
      const isNamed = `${store.name}${store.description}`.includes(keyword)
      // If the store itself matches, its goods are searched without a name, so its general range
      // is shown. Otherwise only goods that match the keyword count, and a store with none of them
      // drops out through the empty array.
      const goods = findGoods(world, { storeId: store.id, name: isNamed ? '' : keyword }, 1)
      return isNamed || goods.length
        ? {
          id: store.id,
          logo: store.logo,
          name: store.name,
          storeDescription: store.description,
          products: goods.slice(0, 8).map(product => listRecord(world, product)),
        } satisfies FoundStore
        : []
    })
    // Pages are cut after the search, so the goods of all matching stores are looked up even for a
    // single page.
    return { data: paged(found, data) }
  }),
  'GET customer/api/store/pickup/list': ({ data }) => ({
    data: paged(allStores.filter(({ name }) => name.includes(String(data.name ?? '').trim())).map(({ id, name }) => ({ id, name })), data),
  }),
  'GET customer/api/store/chat': ({ data }) => {
    const store = storeAsked(data.userThirdId)
    return { data: { chatlinkid: linkIdOf(store), chat: { bizid: String(imIdOf(store)), name: store.name } } }
  },
  'GET customer/api/store/groupings': guest(({ data }) => ({
    data: storeAsked(data.storeId).groupings.filter(({ pid }) => (pid ?? '') === String(data.pid ?? '')),
  })),
}
