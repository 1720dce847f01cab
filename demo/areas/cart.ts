/*
 * Keeps a cart for each world and answers the requests that read, fill, change and empty it. The
 * entries in `cartOf` are the shared state, and no two of them should hold the same sku: `add` and
 * `change` merge such lines and pass the merged count through `checkCount` before they touch the
 * cart. Reading stores nothing. `cartList` works out prices, stock and the split into valid and
 * invalid lines anew each time, so a line changes sides as soon as its goods do.
 */
import type { CartLine, CartList, CartStoreGroup } from '../../src/common/api/cart'
import type { Plain } from '../../src/common/utils/code'
import type { Product, Sku } from '../catalogue/products'
import type { Routes } from '../routes'
import type { World } from '../world'
import { shopperOf } from '../account/shopper'
import { filledForm } from '../catalogue/forms'
import { unitPrice } from '../catalogue/prices'
import { skuById } from '../catalogue/products'
import { stockOf } from '../catalogue/stock'
import { storeById } from '../catalogue/stores'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

interface CartEntry { id: number, sku: Sku, count: number }

/**
 * The ids of the first entries must exist in the catalogue, since a missing sku is not caught
 * here.
 */
const entry = (id: number, skuId: string, count: number): CartEntry => ({ id, sku: skuById(skuId)!, count })

/** The newest line comes first. One of the goods went off sale after it was chosen. */
export const cartOf = defineState(world => ({
  lastId: 5,
  entries: isNewcomer(world)
    ? []
    : [
        entry(5, '100401', 2),
        entry(4, '100801', 1),
        entry(3, '300701', 1),
        entry(2, '500102', 1),
        entry(1, '200401', 1),
      ],
}))

/** The lines that a checkout names, by their ids joined with commas. */
export function cartEntries(world: World, ids: unknown): CartEntry[] {
  // Both sides are compared as text, so a single number works as well as "5,3". The result keeps
  // the order of the cart, not that of the ids, and ids without a line are passed over.
  const asked = String(ids).split(',')
  return cartOf(world).entries.filter(({ id }) => asked.includes(String(id)))
}

/**
 * Takes the same joined ids as a checkout does. Entries are matched as objects, and the list is
 * replaced rather than spliced.
 */
export function removeFromCart(world: World, ids: unknown) {
  const gone = cartEntries(world, ids)
  const cart = cartOf(world)
  cart.entries = cart.entries.filter(entry => !gone.includes(entry))
}

/**
 * One sku in stock is enough to keep the whole product on sale.
 */
const isSoldOut = (world: World, { skus }: Product) => skus.every(sku => !stockOf(world, sku))

/**
 * Throws a refusal or returns nothing. The assertion lets callers use `sku` as present afterwards,
 * so the test for a missing sku has to stay first.
 */
function checkCount(world: World, sku: Sku | undefined, count: number): asserts sku is Sku {
  if (!sku || sku.product.offSale)
    throw new Refusal('商品已下架')
  // This also stops NaN, which is what `Number` makes of a missing or unreadable count.
  if (!Number.isInteger(count) || count < 1)
    throw new Refusal('购买数量不正确')
  const { least = 1, most } = sku.product
  if (count < least)
    throw new Refusal(`该商品${least}件起购`)
  // Without `most` there is no limit for each shopper.
  if (most && count > most)
    throw new Refusal(`该商品每人限购${most}件`)
  if (count > stockOf(world, sku))
    throw new Refusal('商品库存不足')
}

function add(world: World, skuId: unknown, count: number) {
  const cart = cartOf(world)
  const sku = skuById(skuId)
  const held = cart.entries.find(entry => entry.sku === sku)
  const sum = count + (held?.count ?? 0)
  checkCount(world, sku, sum)
  cart.entries = [{ id: held?.id ?? ++cart.lastId, sku, count: sum }, ...cart.entries.filter(entry => entry !== held)]
}

function change(world: World, id: string, count: number, skuId?: unknown) {
  const [entry] = cartEntries(world, id)
  if (!entry)
    throw new Refusal('购物车中没有这件商品')
  const sku = skuId ? skuById(skuId) : entry.sku
  const twin = cartOf(world).entries.find(other => other !== entry && other.sku === sku)
  const sum = count + (twin?.count ?? 0)
  // Comes before the assignment, so that a refusal leaves both lines as they were.
  checkCount(world, sku, sum)
  Object.assign(entry, { sku, count: sum })
  if (twin)
    removeFromCart(world, twin.id)
}

function lineRecord(world: World, entry: CartEntry): Plain<CartLine> {
  const { id, sku, count } = entry
  const { product } = sku
  // Counts the pieces of all skus of the product, this line included: lines of 2 and 1 give 3 for
  // both. The price can therefore depend on other lines.
  const pieces = cartOf(world).entries.filter(other => other.sku.product === product).reduce((sum, { count }) => sum + count, 0)
  const price = unitPrice(sku, { pieces, level: shopperOf(world).levelName })
  return {
    id,
    basketCount: count,
    prodId: product.id,
    deliveryMode: product.delivery ?? '2',
    formJson: filledForm(world, sku.id, count)?.formJson,
    deputyMoney: price,
    commodityCount: count,
    productSku: { id: sku.id, price, stock: stockOf(world, sku), skuCoverImg: sku.cover, productName: product.name, skuSpec: sku.spec },
  } satisfies Plain<CartLine>
}

function cartList(world: World): { data: Plain<CartStoreGroup>[] } & Plain<CartList> {
  const { entries } = cartOf(world)
  const isInvalid = ({ sku: { product } }: CartEntry) => product.offSale || isSoldOut(world, product)
  // Stores appear in the order of their first valid line, and a store with only invalid lines gets
  // no group. `productAll` counts valid lines, not pieces.
  const valid = entries.filter(entry => !isInvalid(entry))
  return {
    data: [...new Set(valid.map(({ sku }) => sku.product.store))].map((storeId) => {
      const { id, type, name, logo, hasOwn } = storeById(storeId)!
      const baskets = valid.filter(({ sku }) => sku.product.store === storeId).map(entry => lineRecord(world, entry))
      return { store: { id, type, name, logo, hasOwn }, baskets } satisfies Plain<CartStoreGroup>
    }),
    invalid: entries.filter(isInvalid).map(entry => lineRecord(world, entry)),
    productAll: valid.length,
  } satisfies Plain<CartList> & { data: unknown }
}

/** The shopper's cart. */
export const routes: Routes = {
  'GET customer/api/basket/list': ({ world }) => cartList(world),
  'POST customer/api/basket': ({ world, data }) => {
    for (const { skuId, basketCount } of data.list ?? [])
      add(world, skuId, Number(basketCount))
    return {}
  },
  'PUT customer/api/basket/:id': ({ world, params, data }) => {
    change(world, params.id, Number(data.basketCount), data.skuId)
    return {}
  },
  'DELETE customer/api/basket/:ids': ({ world, params }) => {
    removeFromCart(world, params.ids)
    return {}
  },
}
