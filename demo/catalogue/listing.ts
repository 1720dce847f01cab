import type { Ground } from '../pictures'

/** What a store writes down to sell something; `products.ts` makes the full records from it. */
export interface Listing {
  id: string
  /** Ordinary goods when nothing is said. */
  kind?: 'service' | 'beerCard'
  name: string
  describes: string
  store: string
  category: string
  /** The store's own shelf. */
  grouping?: string
  brand?: string
  /** Zone of the mall; see `zones`. */
  zone?: string
  /** Price of the cheapest specification. */
  price: number
  was?: number
  sold: number
  /** Pictures as `emoji/ground`, the cover first. */
  art: `${string}/${Ground}`[]
  /** A video beside this file. */
  video?: string
  /** Specification groups: their values, with what each adds to the price. An empty record leaves nothing to choose. */
  specs?: Record<string, string[] | Record<string, number>>
  /** Pieces of each specification; some hundreds when nothing is said. */
  stock?: number
  /** Other stocks, by the values joined with "/"; `null` is a combination that was never made. */
  stocks?: Record<string, number | null>
  offSale?: boolean
  least?: number
  /** Purchase limit of one buyer. */
  most?: number
  /** Tier prices, by total pieces. */
  tiers?: Record<number, number>
  /** Cheaper for members, by level. */
  members?: boolean
  flash?: Offer
  groupBuy?: Offer & { people: number }
  /** Codes of the delivery ways: 2 express, 3 flash delivery, 5 self pickup, 6 local delivery. */
  delivery?: string
  deliveryFee?: number
  deliveryNote?: string
  labels?: string[]
  gifts?: string[]
  /** Custom form to fill in; see `forms.ts`. */
  form?: string
  /** The introduction: paragraphs, and a table of facts. */
  story: string[]
  facts?: Record<string, string>
}

export interface Offer {
  price: number
  /** Pieces set aside for the activity, of each specification. */
  stock: number
  sold: number
  /** Only these specifications take part. */
  only?: string[]
}

/** Zones of the mall. Goods of the exchange zones are paid with points. */
export const zones = { newArrivals: '12', pointsExchange: '23', rightsExchange: '27', newcomers: '31', beerCards: '36' }

/** Goods that are paid with points or vouchers: their prices never mix with money. */
export const isExchange = ({ zone }: Listing) => zone === zones.pointsExchange || zone === zones.rightsExchange
