/*
 * Answers a goods query by filtering the catalogue and then ordering what is left. `findGoods`
 * reads ids and words out of the loosely typed fields, keeps the products that pass every
 * condition, and hands them to `inOrder`. That sorts by the column asked for, or falls back to
 * `mixed` when there is none it knows.
 */
import type { World } from '../world'
import type { Product } from './products'
import { brands } from './brands'
import { branchOf, categoryNames } from './categories'
import { isExchange, zones } from './listing'
import { products } from './products'
import { lowestPrice } from './records'
import { soldOf } from './stock'
import { storeById } from './stores'

/** Fields of a goods list; several ids are joined with commas. */
type GoodsQuery = Partial<Record<
  'name' | 'ids' | 'categoryId' | 'classifyIds' | 'subareaId' | 'subareaIds' | 'groupingId' | 'brandId' | 'storeId' | 'productType' | 'orderByColumn' | 'isAsc',
  string | number
>>

/**
 * A missing field gives an empty list, which the filters take as no condition.
 */
const listed = (text: string | number | undefined) => String(text ?? '').split(',').filter(Boolean)

/** Shelf 110 holds shelves 111 and 112. */
const shelfOf = (groupingId: string) => groupingId.replace(/0$/, '')

/**
 * `storeById` must know the store; a missing brand merely adds an empty part.
 */
function textOf({ name, describes, brand, category, store }: Product) {
  return [name, describes, brands[brand ?? ''], categoryNames(category), storeById(store)!.name].join(' ').toLowerCase()
}

export function findGoods(world: World, query: GoodsQuery, storeType: 1 | 2) {
  // Ids win over all other conditions. The result follows their order, and unknown or off-sale ids
  // drop out.
  const ids = listed(query.ids)
  const onOffer = products.filter(product => !product.offSale)
  if (ids.length)
    return ids.flatMap(id => onOffer.find(product => product.id === id) ?? [])

  const categories = listed([query.categoryId, query.classifyIds].filter(Boolean).join()).flatMap(branchOf)
  const zonesAsked = listed([query.subareaId, query.subareaIds].filter(Boolean).join())
  const words = String(query.name ?? '').toLowerCase().split(/\s+/).filter(Boolean)

  // `storeType` counts only when no store is named. Exchange goods and beer cards stay hidden
  // unless asked for, and a `groupingId` of -1 means every shelf.
  const found = onOffer.filter(product =>
    (query.storeId ? product.store === String(query.storeId) : storeById(product.store)!.type === storeType)
    && (!categories.length || categories.includes(product.category))
    && (zonesAsked.length ? zonesAsked.includes(product.zone ?? '') : !isExchange(product))
    && (!query.groupingId || Number(query.groupingId) === -1 || product.grouping?.startsWith(shelfOf(String(query.groupingId))))
    && (!query.brandId || product.brand === String(query.brandId))
    && (String(query.productType) === '3' || zonesAsked.includes(zones.beerCards) ? product.kind === 'beerCard' : product.kind !== 'beerCard')
    && words.every(word => textOf(product).includes(word)))

  return inOrder(world, found, query)
}

function inOrder(world: World, found: Product[], { orderByColumn, isAsc }: GoodsQuery) {
  const value = {
    price: lowestPrice,
    stockSold: (product: Product) => soldOf(world, product),
    // Position in the catalogue stands in for a date.
    shelf_time: (product: Product) => products.indexOf(product),
  }[String(orderByColumn)]
  if (!value)
    return mixed(found)
  const direction = isAsc === 'desc' ? -1 : 1
  // Sorts a copy, as `sort` would reorder the caller's array.
  return [...found].sort((a, b) => direction * (value(a) - value(b)))
}

/** One of each category first, so that the first screen shows what the shop has. */
function mixed(found: Product[]) {
  const places = new Map<string, number>()
  return found
    .map((product) => {
      // Places follow the order found: categories A, A, B get 0, 1, 0, so the second A comes last
      // however well it sells. Equal places go by sales.
      const place = places.get(product.category) ?? 0
      places.set(product.category, place + 1)
      return { product, place }
    })
    .sort((a, b) => a.place - b.place || b.product.sold - a.product.sold)
    .map(({ product }) => product)
}
