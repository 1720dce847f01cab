import type { Order, OrderDeputy } from '@/common/api/orders'

/** What an order card shows of a line. Records with other names reach it through a function, as `serviceLine` does for a reservation. */
export type GoodsLine = Partial<Pick<
  OrderDeputy,
  'id' | 'prodId' | 'commodityId' | 'serviceId' | 'commodityName' | 'commodityUrl' | 'commoditySpecName' | 'commodityCount' | 'deputyMoney' | 'orderRefundMsg'
>>

/** The store above the lines. */
export type CardStore = Partial<NonNullable<Order['store']>>

/** The pages that a line can open: that of the mall's goods, and that of a nearby store's. */
export type GoodsPage = '/pages/classify/goods/info/index' | '/pages/systemPay/nearby/goods/index'

export const goodsIdOf = ({ prodId, commodityId, serviceId }: GoodsLine) => prodId || commodityId || serviceId
