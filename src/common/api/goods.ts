import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { rememberGoods } from '@/common/api/listed-goods-cache'
import { apiClient } from '@/common/request'
import { recordsOf } from '@/common/utils/records'

/**
 * The activities of a goods, in words. Lists show them as badges. `coupon`, `give`, `label` and `reduction` are JSON
 * texts; read them with `parseJson`.
 */
export interface GoodsActivity {
  limit?: string
  discount?: string
  deduction?: string
  flashSale?: string
  /** `{ name }` */
  coupon?: string
  /** List of `{ name }`: the gifts. */
  give?: string
  /** List of `GoodsLabel`. */
  label?: string
  /** List of `LevelPrice`. */
  reduction?: string
}

export interface GoodsLabel { name: string, icon?: string, colour?: string }

export interface LevelPrice { levelName: string, levelPrice: number }

/** A goods as lists carry it. */
export interface GoodsItem {
  id: string
  name: string
  coverImg: string
  price: number
  priceScribing?: number
  stockSold?: number
  hasOwn?: Code
  /** "23" and "27" are exchanged, not bought: their prices have no currency sign. */
  subareaId?: string
  storeId?: string
  storeName?: string
  storeLogo?: string
  explainText?: string
  /** 1 ordinary, 2 a service, 3 a liquor card. */
  productType?: Code
  /** 1 flash delivery, 2 delivery. */
  distributionType?: Code
  isFlash?: Code
  activity?: GoodsActivity
}

/** A goods as its own page shows it. */
export interface Goods extends GoodsItem {
  /** Id that shared links carry. */
  pid?: string
  describes: string
  /** Range of tier prices. */
  priceMinimum?: number
  priceMaximum?: number
  /** 3 is on sale; nothing else is. */
  state: Code
  /** Only 1 goes into the cart. */
  type: Code
  storeType?: Code
  /** Comma list: "2" express, "3" flash delivery, "5" self pickup, "6" local delivery. */
  deliveryMode: string
  deliveryFeeUnified: number
  deliveryRemark?: string
  hasCollected: Code
  hasWholesalePricing: Code
  minimumPurchaseQty: number
  /** Purchase limit; 0 is none. */
  maxNumber: number
  shareMsg: string
  storeHasOwn: Code
  storeProductCount: number
  storeDescScore: number
  storeServiceScore: number
  storeDeliveryScore: number
  productRightsInterests?: { name: string, content: string }[]
  /** `imgUrls` is a comma list; `detailRichTextMobile` is HTML that a store wrote. */
  description: { detailRichTextMobile: string, detailRichTextPc: string, imgUrls: string, videoUrl: string }
}

interface SpecValue { id: string | number, name: string }

export interface GoodsSpecGroup { id: string | number, name: string, productSkuValues: SpecValue[] }

/** A tier price from `minimum` pieces on; without a `maximum` it has no end. */
export interface WholesaleRule { minimum: number, maximum?: number | string, pricing: number }

export interface GoodsSku {
  id: string | number
  /** Ids of the chosen values, in group order, joined with "/". Empty when the goods has no groups. */
  skuKey: string
  skuSpec: string
  price: number
  priceScribing?: number
  stock: number
  skuCoverImg?: string
  wholesalePricingRules?: WholesaleRule[]
}

export interface GoodsSkuData { id: string | number, productSkus: GoodsSpecGroup[], productSkuSpecifications: GoodsSku[] }

export interface GoodsQuery extends PageQuery {
  name?: string
  /** Comma list; the response then holds them all, in this order. */
  ids?: string
  categoryId?: string | number
  classifyIds?: string
  subareaId?: string | number
  subareaIds?: string
  groupingId?: string | number
  brandId?: string | number
  storeId?: string | number
  productType?: number
  orderByColumn?: 'price' | 'stockSold' | 'shelf_time' | ''
  isAsc?: 'asc' | 'desc' | ''
}

const guests = { auth: false }

/** Goods of the mall. */
export async function getGoodsList(data: GoodsQuery) {
  const response = await apiClient.getPage<GoodsItem>('customer/api/product/list', { data, custom: guests })
  rememberGoods(response.rows)
  return response
}

/** Goods of the stores around the corner. */
export function getNearbyGoodsList(data: GoodsQuery) {
  return apiClient.getPage<GoodsItem>('customer/api/product/nearby/list', { data, custom: guests })
}

export async function getRecommendGoodsList(data: PageQuery) {
  const response = await apiClient.getPage<GoodsItem>('customer/api/product/recommend', { data, custom: guests })
  rememberGoods(response.rows)
  return response
}

export function getProductInfo(data: { id: string | number }) {
  return apiClient.get<Goods>('customer/api/product/info', { data, custom: guests })
}

export async function getProductSkus(query: { productId: string | number }) {
  const response = await apiClient.get<GoodsSkuData | null>('customer/api/product/skus', { data: query, custom: guests })
  const data: GoodsSkuData = {
    id: response.data?.id ?? query.productId,
    productSkus: recordsOf(response.data?.productSkus).map(group => ({ ...group, productSkuValues: recordsOf(group.productSkuValues) })),
    productSkuSpecifications: recordsOf(response.data?.productSkuSpecifications),
  }
  return { ...response, data }
}
