/*
 * Builds the settlement provider's regions, banks, branches and trades when the module loads.
 * Codes come from positions in the lists, so inserting or reordering an entry changes the codes
 * after it. Merchant and bank regions are separate trees over the same provinces, and `listing`
 * turns a tree into a lookup of direct children.
 */
import type { JinqianbaBank } from '../../src/common/api/store-join'
// The lists of the settlement provider. Its codes are its own: none of them is an id of the shop's regions.
import { provincesOf, regionsIn } from '../addresses/regions'

interface Place { code: string, name: string, inside: Place[] }

/** These have towns in place of districts, which the provider does not list. */
const withoutDistricts = ['东莞市']

/**
 * Each level adds two digits to the parent's code: the first province is 11, its second city 1112,
 * that city's third district 111213.
 */
function places(regions: { id: number, name: string }[], prefix: string, levels: number): Place[] {
  return regions.map(({ id, name }, index) => {
    const code = `${prefix}${11 + index}`
    return { code, name, inside: levels > 1 && !withoutDistricts.includes(name) ? places(regionsIn(id), code, levels - 1) : [] }
  })
}

const everyPlace = (tree: Place[]): Place[] => tree.flatMap(place => [place, ...everyPlace(place.inside)])

/**
 * No code gives the top level; an unknown code or a place with nothing inside gives an empty list.
 */
function listing(tree: Place[]) {
  const byCode = new Map(everyPlace(tree).map(place => [place.code, place]))
  return (pcode?: string) => (pcode ? byCode.get(pcode)?.inside ?? [] : tree).map(({ code, name }) => ({ code, name }))
}

export const merchantRegions = listing(places(provincesOf(), '', 3))

/**
 * The `B` keeps these codes apart from the merchant ones, and two levels stop at cities.
 */
const bankTree = places(provincesOf(), 'B', 2)
export const bankRegions = listing(bankTree)

export const banks = ['华安银行', '通宝银行', '汇川银行', '锦程银行', '同舟银行', '丰禾农村商业银行', '远洋发展银行', '星河商业银行', '青禾村镇银行', '万里邮政储蓄银行']
  .map((name, index) => ({ id: index + 1, code: String(901 + index), name } satisfies JinqianbaBank))

export const branches = bankTree.flatMap(province => province.inside).flatMap(city => banks.flatMap(bank =>
  ['分行营业部', '人民路支行', '高新区支行', '滨江支行'].map((branch, index) => {
    // Drops the `B`: bank 901, city B1112 and the first branch give 901111200001.
    const bankNo = `${bank.code}${city.code.slice(1)}0000${index + 1}`
    return { id: bankNo, bankNo, bankName: `${bank.name}${city.name}${branch}`, bankCode: bank.code, cityCode: city.code }
  })))

const trades = {
  餐饮美食: '中餐馆,快餐小吃,咖啡茶饮,面包糕点,酒吧',
  零售百货: '便利店,超市,水果生鲜,烟酒茶叶,服装鞋帽,家居用品',
  生活服务: '美容美发,洗衣护理,家政保洁,摄影冲印',
  休闲娱乐: '健身运动,电影演出,桌游棋牌',
  住宿出行: '酒店民宿,旅行社,汽车养护',
}

/**
 * The first group has id 1 and code 7100; its second trade has id 101, pid 1 and code 7112.
 */
export const mccEntries = Object.entries(trades).flatMap(([name, inside], group) => [
  { id: group + 1, pid: 0, attribute: 1, code: `${71 + group}00`, name },
  ...inside.split(',').map((name, index) => ({ id: (group + 1) * 100 + index, pid: group + 1, attribute: 2, code: `${71 + group}${11 + index}`, name })),
])
