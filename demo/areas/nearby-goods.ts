/*
 * Answers the detail page of a product that a nearby store sells. The single route finds the
 * product, passes its store to the lookup for nearby stores, and takes the product's record as the
 * base of the answer. Two fields are then added to the record's `description`: the contents of the
 * set menus and the rules of use. Both travel as JSON text, so the client has to parse them.
 */
import type { GoodsPackage, NearbyGoods, UsageRules } from '../../src/common/api/nearby-goods'
import type { Plain } from '../../src/common/utils/code'
import type { Product } from '../catalogue/products'
import type { Routes } from '../routes'
import { productAsked } from '../catalogue/products'
import { goodsRecord } from '../catalogue/records'
import { premisesOf } from '../nearby/places'
import { nearbyStoreAsked } from '../nearby/stores'
import { guest, isShopper } from '../routes'

/** What the set menus consist of, by goods. */
const packages: Record<string, Record<string, [goods: string, count: number, price: number][]>> = {
  9004: { 鲜啤任选: [['当日鲜啤 500ml', 4, 152]], 下酒小食: [['炸薯角', 1, 22], ['盐水毛豆', 1, 12]] },
  9321: { 双人餐: [['辣椒炒肉', 1, 52], ['清炒时蔬', 1, 22], ['米饭', 2, 6]] },
  9006: { 精洗全程: [['局部去渍', 1, 15], ['整件水洗', 1, 32], ['低温烘干蓬松', 1, 12]] },
}

function packageList({ id }: Product) {
  return packages[id] && JSON.stringify(Object.entries(packages[id]).map(([name, lines], i): GoodsPackage =>
    ({ id: i + 1, name, list: lines.map(([goods, count, price], j) => ({ id: j + 1, goods, count, price })) })))
}

function usageRules({ kind, store }: Product) {
  const rules = kind === 'service' ? ['请按预约时间到店或在家等候，迟到 30 分钟需重新预约', '服务前向店员出示券码'] : ['无需预约，到店出示券码即可', '不与店内其他优惠同享']
  const usage: UsageRules = { validTime: '购买后 90 天内有效', usedTime: `每天 ${premisesOf(store).hours}`, content: rules.map((content, i) => ({ id: i + 1, content })) }
  return JSON.stringify(usage)
}

/** The page of a goods that a nearby store sells. */
export const routes: Routes = {
  'GET product/customer/nearby/detail': guest((request) => {
    const product = productAsked(request.data.id)
    nearbyStoreAsked(product.store)
    const record = goodsRecord(request.world, product, isShopper(request))
    const description = { ...record.description, verifyDetail: packageList(product), verifyRule: usageRules(product) }
    // `description` comes after the spread so that it replaces the record's own. The count is a
    // share of the sales, rounded down, plus the shopper's own mark: 100 sold and a `hasCollected`
    // of 1 give 11 + 1 = 12.
    return { data: { ...record, description, collectCount: Math.floor(product.sold / 9) + record.hasCollected } satisfies Plain<NearbyGoods> }
  }),
}
