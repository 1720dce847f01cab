/*
 * Lists the goods of six small stores as short rows and widens each row into a full `Listing`.
 * `counter` runs once per store while the module loads, and the spreads join its results into one
 * flat array, which `products.ts` opens into sellable products. Order matters: a row's position
 * becomes part of its id.
 */
import type { Listing } from '../listing'

type Row = [name: string, describes: string, price: number, sold: number, art: Listing['art'][number], specs?: Listing['specs']]

/** A small store's counter, numbered after the store. */
function counter(store: string, category: string, rows: Row[]): Listing[] {
  // The second row of store 31 becomes id 9312, so a row put in the middle renumbers the ones
  // after it; new rows belong at the end. A row without `specs` leaves it undefined, which later
  // gives the goods one standard specification.
  return rows.map(([name, describes, price, sold, art, specs], i) =>
    ({ id: `9${store}${i + 1}`, name, describes, store, category, price, sold, art: [art], specs, delivery: '5', story: [`${describes}。`] }))
}

/** What the small stores of the town sell. */
export const corner: Listing[] = [
  ...counter('31', '110', [
    ['原汤肉丝粉', '骨汤打底，肉丝现炒', 12, 486, 'steaming-bowl/cream', { 粉型: ['扁粉', '圆粉'], 份量: { 二两: 0, 三两: 2 } }],
    ['红烧牛腩粉', '牛腩炖足三小时', 19, 412, 'pot-of-food/rose', { 粉型: ['扁粉', '圆粉'] }],
    ['虎皮煎蛋', '边缘焦香', 3, 455, 'cooking/sand'],
    ['现磨豆浆', '不加糖也香', 4, 301, 'glass-of-milk/sky'],
  ]),
  ...counter('32', '110', [
    ['辣椒炒肉双人餐', '配时蔬与米饭', 79, 368, 'shallow-pan-of-food/rose'],
    ['剁椒鱼头', '自家坛子剁椒', 88, 214, 'fish/sky'],
    ['柴火锅巴饭', '现焖二十分钟', 12, 190, 'cooked-rice/cream'],
  ]),
  ...counter('35', '140', [
    ['今日手冲', '豆单每周更换', 28, 342, 'hot-beverage/sand'],
    ['海盐焦糖千层', '每天只做两只', 32, 267, 'shortcake/rose'],
    ['黄油曲奇 6片', '配咖啡正好', 18, 158, 'cookie/cream'],
  ]),
  ...counter('38', '150', [
    ['招牌烤串 20串', '牛油、五花、脆骨', 68, 430, 'oden/cream', { 辣度: ['不辣', '微辣', '重辣'] }],
    ['蒜蓉烤大虾 6只', '活虾现烤', 42, 275, 'fried-shrimp/rose'],
    ['炭烤玉米', '刷一层蜂蜜', 8, 196, 'ear-of-corn/mint'],
  ]),
  ...counter('39', '160', [
    ['金枪鱼饭团', '可以加热', 6.5, 388, 'rice-ball/mint'],
    ['照烧鸡腿便当', '每天两次到货', 16.9, 297, 'bento-box/cream'],
    ['鲜榨橙汁 300ml', '三只橙子一瓶', 9.9, 244, 'tropical-drink/sand'],
    ['火腿鸡蛋三明治', '早餐带着走', 8.5, 203, 'sandwich/sky'],
  ]),
  ...counter('42', '170', [
    ['每周一束 混合花', '花材随季节', 59, 326, 'bouquet/rose'],
    ['郁金香 10枝', '到家养两天就开', 69, 181, 'tulip/lilac', { 颜色: ['粉', '白', '橙'] }],
    ['向日葵 3枝', '花期约一周', 29, 142, 'sunflower/cream'],
  ]),
]
