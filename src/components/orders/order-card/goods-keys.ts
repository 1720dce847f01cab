/** A goods line of an order, of a refund, of a reservation … */
export type GoodsRecord = Record<string, any>

/** The pages that a line can open: that of the mall's goods, and that of a nearby store's. */
export type GoodsPage = '/pages/classify/goods/info/index' | '/pages/systemPay/nearby/goods/index'

/** The fields in which a record keeps what its line shows; dots lead into nested ones. */
export interface GoodsKeys { image: string, skuName: string, skuId?: string, price: string, name: string, qry: string }

export const orderGoodsKeys: GoodsKeys = {
  image: 'commodityUrl',
  skuName: 'commoditySpecName',
  skuId: 'skuId',
  price: 'deputyMoney',
  name: 'commodityName',
  qry: 'commodityCount',
}

export const valueAt = (record: GoodsRecord, path: string) => path.split('.').reduce<any>((value, name) => value?.[name], record)
