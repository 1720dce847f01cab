/*
 * Serves the flash sales, the group buys with their teams, and the newcomers' zone. Both sale
 * lists run through one builder, which turns catalogue products into offers with the stock left in
 * the request's world, and are then cut into pages. A single specification's activity is worked
 * out separately, with the teams open for its product. The routes are wrapped in guest and read
 * the catalogue without changing it here.
 */
import type { ActivitySkuInfo, FlashSaleGoods, GroupBuyGoods } from '../../src/common/api/activities'
import type { Plain } from '../../src/common/utils/code'
import type { Product, Sku } from '../catalogue/products'
import type { Routes } from '../routes'
import type { World } from '../world'
import { couponRecord, coupons } from '../catalogue/coupons'
import { productAsked, productById, products, skuById } from '../catalogue/products'
import { activityOf, listRecord } from '../catalogue/records'
import { findGoods } from '../catalogue/search'
import { stockOf } from '../catalogue/stock'
import { openTeams, teamRecord } from '../catalogue/teams'
import { endOfToday } from '../catalogue/time'
import { guest, paged } from '../routes'

const teamsOnPage = 3

/** The activity of one specification: a flash sale, a group buy, or nothing. */
function activityOfSku(world: World, sku: Sku) {
  // Flash sale is tested first, so a specification with both offers shows up as type 1 and its
  // group buy stays hidden.
  if (sku.flash) {
    return {
      type: 1,
      flashSalePrice: sku.flash.price,
      flashSaleOldPrice: sku.price,
      flashSaleStock: stockOf(world, sku),
      flashSale: { endTime: endOfToday() },
    } satisfies Plain<ActivitySkuInfo>
  }
  // The third argument makes stockOf count the group-buy stock. groupListTotal counts all open
  // teams while groupList holds at most three: 5 teams give a total of 5 and 3 entries.
  if (sku.groupBuy) {
    const teams = openTeams(world, sku.product)
    return {
      type: 2,
      groupPrice: sku.groupBuy.price,
      groupOldPrice: sku.price,
      groupStock: stockOf(world, sku, true),
      groupListTotal: teams.length,
      groupList: teams.slice(0, teamsOnPage).map(teamRecord),
    } satisfies Plain<ActivitySkuInfo>
  }
}

/** Every goods of an activity with its first specification that takes part. */
function offers(world: World, kind: 'flash' | 'groupBuy') {
  // flatMap lets a product without a matching specification return an empty array and so vanish
  // from the list; a product gives one offer at most, however many of its specifications take
  // part.
  return products.filter(product => !product.offSale).flatMap((product: Product) => {
    const sku = product.skus.find(sku => sku[kind])
    if (!sku)
      return []
    const { price, stock } = sku[kind]!
    // The kind in the id keeps a flash offer and a group offer of the same specification apart.
    // buyStock is what has gone: a stock of 100 with 37 left gives 63.
    return {
      id: `${kind}-${sku.id}`,
      productId: product.id,
      skuId: sku.id,
      productName: product.name,
      coverImg: product.pictures[0],
      price,
      stock,
      buyStock: stock - stockOf(world, sku, kind === 'groupBuy'),
      peopleNumber: product.groupBuy?.people,
      hasOwn: listRecord(world, product).hasOwn,
    } satisfies Plain<FlashSaleGoods & Partial<GroupBuyGoods>>
  })
}

/** A block that names no number gets the usual page. */
const someOf = <T>(all: T[], { pageNum, pageSize }: { pageNum?: string, pageSize?: string }) => paged(all, { pageNum, pageSize: Number(pageSize) || 20 })

const rules = (lines: string[]) => ({ data: { ruleState: 1, ruleMsg: `<ol style="padding-left:20px;line-height:1.8;">${lines.map(line => `<li>${line}</li>`).join('')}</ol>` } })

/** Flash sales, group buys and the newcomers' zone. */
export const routes: Routes = {
  'GET customer/api/activity/query/product/title': guest(({ data }) => ({
    data: String(data.productIds ?? '').split(',').flatMap((id) => {
      // An id without a product or an activity is left out of the reply, so callers must match by
      // id and not by position. The activity travels as a JSON string inside the JSON reply.
      const product = productById(id)
      const activity = product && activityOf(product)
      return activity ? { id, activity: JSON.stringify(activity) } : []
    }),
  })),
  'GET customer/api/activity/sku/info/:id': guest(({ world, params }) => {
    // A specification that takes part in nothing gives undefined data, not a refusal.
    const sku = skuById(params.id)
    return { data: sku && activityOfSku(world, sku) }
  }),

  'GET customer/api/activity/flashSale/list': guest(({ world, data }) => ({ data: someOf(offers(world, 'flash'), data) })),
  'GET customer/api/activity/flashSale/rule': guest(() => rules([
    '秒杀每天 0 点开始、24 点结束，以页面倒计时为准。',
    '秒杀商品数量有限，售完即止；加入购物车不会锁定库存。',
    '秒杀价不与会员价、满减活动同享，可以使用优惠券。',
    '下单后请在 30 分钟内付款，超时订单自动取消。',
  ])),

  'GET customer/api/activity/group/list': guest(({ world, data }) => {
    // The page is sent twice, spread at the top level and again under data, so both ways of
    // reading it work.
    const page = someOf(offers(world, 'groupBuy'), data)
    return { ...page, data: page }
  }),
  'GET customer/api/activity/group/rule': guest(() => rules([
    '付款后即可开团或参团，倒计时结束前人数凑齐即拼团成功。',
    '人数未凑齐则拼团失败，款项原路退回。',
    '拼团成功后统一发货，您也可以按单独购买价直接下单。',
  ])),
  'GET customer/api/activity/group/teams': guest(({ world, data }) => paged(openTeams(world, productAsked(data.commodityId)).map(teamRecord), data)),

  'GET customer/api/activity/new/product': guest(({ world, data }) => ({
    data: {
      product: { rows: findGoods(world, { subareaId: data.subareaId }, 1).map(product => listRecord(world, product)) },
      coupons: coupons.filter(({ zone }) => zone && zone === String(data.subareaId)).map(coupon => couponRecord(world, coupon)),
    },
  })),
}
