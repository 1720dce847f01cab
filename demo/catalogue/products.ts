/*
 * Opens the listings into full products while the module loads and indexes them by id. `open`
 * reads the specification groups, combines their values and makes one `Sku` per combination that
 * exists, with its own price, stock, cover and offers. Product and sku point at each other, so
 * neither can go through `JSON.stringify`; records for the client must copy single fields.
 */
import type { Ground } from '../pictures'
import type { Listing, Offer } from './listing'
import { readFileSync } from 'node:fs'
import { storeFile } from '../files'
import { picture } from '../pictures'
import { Refusal } from '../routes'
import { corner } from './goods/corner'
import { fresh } from './goods/fresh'
import { home } from './goods/home'
import { nearby } from './goods/nearby'
import { pantry } from './goods/pantry'
import { play } from './goods/play'
import { style } from './goods/style'
import { roundMoney } from './money'

export interface Product extends Listing {
  pictures: string[]
  /** Where its video is served. */
  videoUrl: string
  groups: SpecGroup[]
  /**
   * Lacks the combinations whose entry in `stocks` is `null`.
   */
  skus: Sku[]
}

interface SpecGroup { id: string, name: string, values: { id: string, name: string, surcharge: number }[] }

/** One combination of specifications, the thing that is really sold. */
export interface Sku {
  id: string
  product: Product
  /** Ids of its values, joined with "/". */
  key: string
  /**
   * Value names for display; offers and stocks are looked up by names joined with "/" instead.
   */
  spec: string
  price: number
  was?: number
  /** Pieces when the shop opened; `stockOf` knows what is left. */
  stock: number
  cover: string
  flash?: Offer
  groupBuy?: Offer & { people: number }
}

const grounds: Ground[] = ['snow', 'sky', 'sand', 'lilac', 'mint', 'rose', 'cream']

const draw = (art: string) => picture(...art.split('/') as [string, Ground])

/**
 * Ids grow by position: for goods 9311, the second value of the second group is 931122. An empty
 * `specs` gives no groups, whereas a missing one gives the standard group.
 */
function readGroups({ id, specs = { 规格: ['标准装'] } }: Listing): SpecGroup[] {
  return Object.entries(specs).map(([name, values], group) => ({
    id: `${id}${group + 1}`,
    name,
    values: (Array.isArray(values) ? values.map(name => [name, 0] as const) : Object.entries(values))
      .map(([name, surcharge], i) => ({ id: `${id}${group + 1}${i + 1}`, name, surcharge })),
  }))
}

function combine(groups: SpecGroup[]) {
  // Starting from one empty choice means goods without groups still get one sku. The last group
  // varies fastest.
  return groups.reduce<SpecGroup['values'][]>(
    (all, group) => all.flatMap(chosen => group.values.map(value => [...chosen, value])),
    [[]],
  )
}

/** The offer as this specification has it: dearer specifications stay dearer. */
function offerFor<Kind extends Offer>(offer: Kind | undefined, names: string, surcharge: number) {
  return offer && (!offer.only || offer.only.includes(names))
    ? { ...offer, price: roundMoney(offer.price + surcharge) }
    : undefined
}

/**
 * The path is relative to the working directory, and a missing file stops the module from loading.
 */
const serveVideo = (name: string) => storeFile(name, { type: 'video/mp4', content: readFileSync(`demo/catalogue/${name}`) })

function open(listing: Listing): Product {
  const groups = readGroups(listing)
  const product: Product = { ...listing, groups, pictures: listing.art.map(draw), videoUrl: listing.video ? serveVideo(listing.video) : '', skus: [] }
  const [emoji, ground] = listing.art[0].split('/') as [string, Ground]
  const looks = [ground, ...grounds.filter(other => other !== ground)]

  // `i` also counts combinations that are skipped, so marking one as never made leaves the other
  // sku ids alone.
  combine(groups).forEach((values, i) => {
    const names = values.map(value => value.name).join('/')
    // Goods 9311 without any stock given get 320 + 1 * 41 = 361. A stock of 0 is kept, but `null`
    // falls through `??`, hence the separate check below.
    const stock = listing.stocks?.[names] ?? listing.stock ?? 320 + Number(listing.id) % 7 * 41
    if (listing.stocks?.[names] === null)
      return
    const surcharge = values.reduce((sum, value) => sum + value.surcharge, 0)
    // The first group picks the cover's ground: tulips on lilac show their three colours on lilac,
    // snow and sky.
    const look = groups[0]?.values.indexOf(values[0]) ?? 0
    product.skus.push({
      id: `${listing.id}${String(i + 1).padStart(2, '0')}`,
      product,
      key: values.map(value => value.id).join('/'),
      spec: values.map(value => value.name).join('，'),
      price: roundMoney(listing.price + surcharge),
      was: listing.was && roundMoney(listing.was + surcharge),
      stock,
      cover: picture(emoji, looks[look % looks.length]),
      flash: offerFor(listing.flash, names, surcharge),
      groupBuy: offerFor(listing.groupBuy, names, surcharge),
    })
  })
  return product
}

/**
 * The order here is what search uses as shelf time.
 */
export const products = [fresh, pantry, home, style, play, nearby, corner].flat().map(open)

const byId = new Map(products.map(product => [product.id, product]))
const skus = new Map(products.flatMap(product => product.skus).map(sku => [sku.id, sku]))

export const productById = (id: unknown) => byId.get(String(id))
export const skuById = (id: unknown) => skus.get(String(id))

/** The goods a request names. */
export function productAsked(id: unknown) {
  // Goods taken off sale are found too; callers that mind must check `offSale`.
  const product = productById(id)
  if (!product)
    throw new Refusal('商品不存在')
  return product
}
