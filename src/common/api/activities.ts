import type { GroupInfo } from './checkout'
import type { PaidLine } from './orders'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { apiClient, apiPath } from '@/common/request'

/** A group that can be joined. */
export interface OpenGroup {
  groupCode: string
  /** Members it needs … */
  groupNum: number
  /** … and has. */
  nowNum: number
  /** "2026-05-20 13:14:00", in local time. */
  overTime: string
  userPhoto?: string
  userNickname?: string
  /** Time left when the server responded: "03:14:07". */
  surplusTime?: string
}

/** The activity of one specification. */
export interface ActivitySkuInfo {
  /** 1 flash sale, 2 group buy; none otherwise. */
  type?: Code
  flashSalePrice?: number
  flashSaleOldPrice?: number
  flashSaleStock?: number
  /** `endTime` in milliseconds. */
  flashSale?: { endTime: number | string }
  groupPrice?: number
  /** Price of buying alone. */
  groupOldPrice?: number
  groupStock?: number
  groupListTotal?: number
  groupList?: OpenGroup[]
}

/** A goods on offer in a flash sale. */
export interface FlashSaleGoods {
  id: string
  productId: string
  skuId: string
  productName: string
  coverImg: string
  price: number
  /** Pieces set aside for the activity, and how many of them are gone. */
  stock: number
  buyStock: number
}

export interface GroupBuyGoods extends FlashSaleGoods {
  /** Members that a group needs. */
  peopleNumber: number
  hasOwn?: Code
}

const guests = { auth: false }

/** The activities of several goods, each as the JSON text of a `GoodsActivity`. `productIds` is a comma list. */
export function getGoodsActivityTitles(data: { productIds: string }) {
  return apiClient.get<{ id: string, activity: string }[]>('customer/api/activity/query/product/title', { data, custom: guests })
}

export function getActivitySkuInfo(skuId: string | number) {
  return apiClient.get<ActivitySkuInfo | undefined>(apiPath`customer/api/activity/sku/info/${skuId}`, { custom: guests })
}

export function getSeckillGoodsList(data: PageQuery) {
  return apiClient.getPage<FlashSaleGoods>('customer/api/activity/flashSale/list', { data, custom: guests })
}

export function getFlashSaleRule() {
  return apiClient.get<{ ruleState?: number, ruleMsg?: string }>('customer/api/activity/flashSale/rule', { custom: guests })
}

export function getGroupBuyGoodsList(data: PageQuery) {
  return apiClient.getPage<GroupBuyGoods>('customer/api/activity/group/list', { data, custom: guests })
}

/** Groups of a goods that can be joined. */
export function getGoodsGroupTeams(data: PageQuery & { commodityId: string | number }) {
  return apiClient.getPage<OpenGroup>('customer/api/activity/group/teams', { data, custom: guests })
}

/** `ruleState` 0 hides the rules. */
export function getGroupBuyRule() {
  return apiClient.get<{ ruleState?: number, ruleMsg?: string }>('customer/api/activity/group/rule', { custom: guests })
}

/** The group that a payment has opened or joined. */
export interface PaidGroup extends GroupInfo {
  /** None or 0 while it is open, 1 complete, 2 failed. */
  state?: Code
  overTime?: string
  groupCode?: string
  /** The lines of the paid order; `name` and `shareMsg` are what a card in a chat says. */
  deputy?: (Partial<PaidLine> & { name?: string, shareMsg?: string })[]
}

/** Nothing while the server has no group for the payment yet. It is asked again and again, so it tells no failure. */
export const getGroupInfo = (payCode: string) =>
  apiClient.get<PaidGroup | null>('customer/api/order/group/info', { data: { payCode }, custom: { showMsg: false } })
