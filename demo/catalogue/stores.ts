/*
 * Holds the stores of the catalogue as one constant list and finds a store by its id. The list is
 * built once, while the module loads: `shelves` turns each store's short table into flat shelf
 * records, and the places from `smallStores` follow the stores written out here. All visitors
 * share these objects. The chat compares stores by identity, so an entry must not be copied or
 * rebuilt on the way there.
 */
import { smallStores } from '../nearby/places'
import { picture } from '../pictures'

export interface Store {
  /**
   * Digits only, and different for each store: the chat adds this number to fixed offsets to form
   * its own ids, and anything else would become NaN there.
   */
  id: string
  name: string
  logo: string
  /** 1 sells in the mall, 2 is a place around the corner. */
  type: 1 | 2
  hasOwn: 0 | 1
  description: string
  /** A web URL, or else a phone number; empty where one chats instead. */
  customerServiceUrl: string
  collectedCount: number
  /**
   * The order of the three numbers counts. The labels exist only for the compiler, which cannot
   * notice two swapped scores.
   */
  scores: [description: number, service: number, delivery: number]
  /**
   * A flat list: a shelf below another one names its parent in `pid`, and a top shelf has none.
   */
  groupings: Grouping[]
}

/** A store's own shelf. */
interface Grouping { id: string, name: string, icon: string, pid?: string }

/** Shelves as `{ 名称: [picture, { 下一级: picture }] }`, numbered after their store. */
function shelves(storeId: string, names: Record<string, [emoji: string, children?: Record<string, string>]>): Grouping[] {
  // Each top shelf is followed directly by its children. Numbers come from the order of the keys,
  // so inserting a shelf renumbers those after it. A name that is a plain whole number would move
  // to the front, as JavaScript lists such keys first.
  return Object.entries(names).flatMap(([name, [emoji, children = {}]], i) => {
    // In store 1 the first shelf is "110" and its children are "111" and "112"; the second shelf
    // is "120". This stays unique below ten shelves a store and ten children a shelf: a tenth
    // child of the first shelf would be "1110", and so would an eleventh shelf.
    const id = `${storeId}${i + 1}0`
    return [
      { id, name, icon: picture(emoji, 'cream', 200, 200) },
      ...Object.entries(children).map(([name, emoji], j) => ({ id: `${storeId}${i + 1}${j + 1}`, name, icon: picture(emoji, 'cream', 200, 200), pid: id })),
    ]
  })
}

/**
 * `smallStores` is spread while this module loads, so it has to be filled by then; places added to
 * it later would not appear here.
 */
export const stores: Store[] = [
  {
    id: '1',
    name: '禾野小集生鲜旗舰店',
    logo: picture('seedling', 'mint', 200, 200),
    type: 1,
    hasOwn: 1,
    description: '产地直采，当日分拣，坏果包赔。',
    customerServiceUrl: '4000001001',
    collectedCount: 28641,
    scores: [4.9, 4.8, 4.9],
    groupings: shelves('1', { 当季水果: ['strawberry', { 莓果: 'blueberries', 柑橘: 'tangerine' }], 蔬菜菌菇: ['broccoli'], 肉蛋水产: ['cut-of-meat'] }),
  },
  {
    id: '2',
    name: '灶边记食品专营店',
    logo: picture('pot-of-food', 'cream', 200, 200),
    type: 1,
    hasOwn: 0,
    description: '把家里的味道装进罐子。',
    customerServiceUrl: '',
    collectedCount: 15320,
    scores: [4.8, 4.7, 4.6],
    groupings: shelves('2', { 零食: ['cookie', { 坚果: 'peanuts', 糕点: 'moon-cake' }], 主食: ['cooked-rice'], 酒水茶饮: ['teapot'] }),
  },
  {
    id: '3',
    name: '棉上云间家居馆',
    logo: picture('cloud', 'sky', 200, 200),
    type: 1,
    hasOwn: 1,
    description: '让回家这件事，更值得期待。',
    customerServiceUrl: '',
    collectedCount: 9876,
    scores: [4.9, 4.9, 4.7],
    groupings: shelves('3', { 床品: ['bed'], 厨房: ['cooking'], 摆件与收纳: ['potted-plant'] }),
  },
  {
    id: '4',
    name: '澄肌研究室美护店',
    logo: picture('lotus', 'rose', 200, 200),
    type: 1,
    hasOwn: 0,
    description: '成分写得明白，皮肤用得安心。',
    customerServiceUrl: '',
    collectedCount: 20418,
    scores: [4.7, 4.8, 4.6],
    groupings: shelves('4', { 护肤: ['lotion-bottle'], 彩妆: ['lipstick'], 洗护: ['soap'] }),
  },
  {
    id: '5',
    name: '未晚数码生活店',
    logo: picture('crescent-moon', 'lilac', 200, 200),
    type: 1,
    hasOwn: 0,
    description: '好用的电子产品，不必复杂。',
    customerServiceUrl: '4000001005',
    collectedCount: 12093,
    scores: [4.8, 4.6, 4.8],
    groupings: shelves('5', { 影音: ['headphone'], 桌面: ['keyboard'], 生活电器: ['light-bulb'] }),
  },
  {
    id: '6',
    name: '豆芽岛亲子宠物馆',
    logo: picture('desert-island', 'mint', 200, 200),
    type: 1,
    hasOwn: 0,
    description: '陪小朋友和毛孩子慢慢长大。',
    customerServiceUrl: '',
    collectedCount: 6754,
    scores: [4.8, 4.9, 4.7],
    groupings: shelves('6', { 玩具童装: ['teddy-bear'], 宠物: ['dog-face'], 图书文具: ['books'] }),
  },
  {
    id: '7',
    name: '山影衣橱',
    logo: picture('mountain', 'sand', 200, 200),
    type: 1,
    hasOwn: 0,
    description: '城市与山野之间的日常穿着。',
    customerServiceUrl: '',
    collectedCount: 8231,
    scores: [3.9, 4.5, 4.4],
    groupings: shelves('7', { 服装: ['coat'], 鞋包: ['running-shoe'], 户外: ['tent'] }),
  },
  {
    id: '21',
    name: '麦垄手工面包房',
    logo: picture('baguette-bread', 'cream', 200, 200),
    type: 2,
    hasOwn: 0,
    description: '每天清晨六点，第一炉出炉。',
    customerServiceUrl: '4000001021',
    collectedCount: 1288,
    scores: [4.9, 4.8, 4.8],
    groupings: shelves('21', { 现烤面包: ['croissant'], 蛋糕: ['birthday-cake'], 饮品: ['hot-beverage'] }),
  },
  {
    id: '22',
    name: '梧桐里精酿小馆',
    logo: picture('clinking-beer-mugs', 'sand', 200, 200),
    type: 2,
    hasOwn: 0,
    description: '十二款鲜啤轮换，坐下来喝一杯。',
    customerServiceUrl: '4000001022',
    collectedCount: 963,
    scores: [4.7, 4.8, 4.5],
    groupings: shelves('22', { 鲜啤: ['beer-mug'], 下酒小食: ['french-fries'] }),
  },
  {
    id: '23',
    name: '青屿洗护生活馆',
    logo: picture('bubbles', 'sky', 200, 200),
    type: 2,
    hasOwn: 1,
    description: '衣物、鞋履、家纺，一次洗好。',
    customerServiceUrl: '',
    collectedCount: 541,
    scores: [4.6, 4.7, 4.7],
    groupings: shelves('23', { 洗衣: ['t-shirt'], 洗鞋: ['running-shoe'] }),
  },
  ...smallStores,
]

/**
 * Accepts a number as well as a string, so 5 and "5" find the same store. An unknown or absent id
 * gives undefined, and with a duplicate id the first entry wins.
 */
export const storeById = (id: unknown) => stores.find(store => store.id === String(id))
