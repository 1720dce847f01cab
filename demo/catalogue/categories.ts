/*
 * Holds the categories of the mall and of the nearby stores as flat lists and answers questions
 * about their two levels. `tree` turns each branch of the tables into entries that are tied
 * together by `parentId` alone. `firstLevel` chooses between the two lists, while the other
 * lookups search both joined, so an id must not occur in both.
 */
import type { Ground } from '../pictures'
import { picture } from '../pictures'

/**
 * `parentId` is missing on the first level, and `firstLevel` picks its entries by that.
 */
export interface Category { id: string, name: string, icon: string, parentId?: string }

type Branch = [id: string, name: string, emoji: string]

/**
 * The parent comes first, then its children on the same ground: '10' with '101' to '104' gives
 * five entries, the last four with `parentId` '10'. Without children there is just the parent.
 */
function tree(ground: Ground, [id, name, emoji]: Branch, children: Branch[]): Category[] {
  return [
    { id, name, icon: picture(emoji, ground, 200, 200) },
    ...children.map(([childId, name, emoji]) => ({ id: childId, name, icon: picture(emoji, ground, 200, 200), parentId: id })),
  ]
}

/** What the mall sells. */
const mall = [
  ...tree('mint', ['10', '生鲜果蔬', 'red-apple'], [['101', '时令水果', 'strawberry'], ['102', '新鲜蔬菜', 'leafy-green'], ['103', '肉禽蛋类', 'cut-of-meat'], ['104', '海鲜水产', 'shrimp']]),
  ...tree('cream', ['20', '粮油零食', 'cookie'], [['201', '坚果炒货', 'chestnut'], ['202', '饼干糕点', 'moon-cake'], ['203', '米面粮油', 'sheaf-of-rice'], ['204', '方便速食', 'steaming-bowl']]),
  ...tree('sand', ['30', '酒水茶饮', 'teapot'], [['301', '名优茶叶', 'teacup-without-handle'], ['302', '咖啡', 'hot-beverage'], ['303', '精酿啤酒', 'beer-mug'], ['304', '乳品饮料', 'glass-of-milk']]),
  ...tree('sky', ['40', '居家生活', 'couch-and-lamp'], [['401', '床品家纺', 'bed'], ['402', '厨房餐具', 'shallow-pan-of-food'], ['403', '家居摆件', 'potted-plant'], ['404', '清洁收纳', 'basket']]),
  ...tree('rose', ['50', '美妆个护', 'lipstick'], [['501', '面部护肤', 'lotion-bottle'], ['502', '彩妆香氛', 'nail-polish'], ['503', '洗护用品', 'soap']]),
  ...tree('lilac', ['60', '服饰鞋包', 'coat'], [['601', '上衣外套', 't-shirt'], ['602', '鞋履袜品', 'running-shoe'], ['603', '箱包配饰', 'handbag']]),
  ...tree('snow', ['70', '数码家电', 'headphone'], [['701', '耳机音箱', 'headphone'], ['702', '电脑配件', 'keyboard'], ['703', '生活电器', 'light-bulb']]),
  ...tree('cream', ['80', '母婴宠物', 'teddy-bear'], [['801', '童装玩具', 'puzzle-piece'], ['802', '宠物用品', 'paw-prints'], ['803', '图书文具', 'books']]),
  ...tree('mint', ['90', '运动户外', 'tent'], [['901', '露营装备', 'camping'], ['902', '球类健身', 'basketball']]),
]

/** What the stores around the corner offer. */
const nearby = [
  ...tree('cream', ['110', '美食', 'fork-and-knife-with-plate'], [['1101', '烘焙甜点', 'croissant'], ['1102', '咖啡茶饮', 'bubble-tea'], ['1103', '精酿酒馆', 'clinking-beer-mugs']]),
  ...tree('sky', ['120', '生活服务', 'scissors'], [['1201', '洗衣洗鞋', 'bubbles'], ['1202', '美容美发', 'barber-pole']]),
  ...tree('lilac', ['130', '休闲娱乐', 'musical-notes'], []),
  ...tree('rose', ['140', '甜点饮品', 'bubble-tea'], []),
  ...tree('sand', ['150', '酒馆夜宵', 'clinking-beer-mugs'], []),
  ...tree('mint', ['160', '超市便利', 'convenience-store'], []),
  ...tree('rose', ['170', '鲜花绿植', 'tulip'], []),
  ...tree('cream', ['180', '书店文具', 'books'], []),
  ...tree('sky', ['190', '运动健身', 'badminton'], []),
  ...tree('mint', ['210', '医药健康', 'pill'], []),
  ...tree('lilac', ['220', '数码维修', 'wrench'], []),
]

const all = [...mall, ...nearby]

/** First-level categories: of the mall, or of the nearby stores for type 2. */
export const firstLevel = (type?: string) => (String(type) === '2' ? nearby : mall).filter(category => !category.parentId)

/**
 * In the order of the tables; empty for a second-level or unknown id. One step down is enough for
 * `branchOf`, as no child has children.
 */
export const childrenOf = (id: string) => all.filter(category => category.parentId === id)

/** The category with everything below it. */
export const branchOf = (id: string) => [id, ...childrenOf(id).map(category => category.id)]

/** "时令水果 生鲜果蔬": what a search may call the goods of a category. */
export function categoryNames(id: string) {
  const own = all.find(category => category.id === id)
  // `join` writes nothing for a missing name but keeps the space: '101' gives both names, '10' its
  // own and a trailing space, an unknown id a single space.
  return [own, all.find(category => category.id === own?.parentId)].map(category => category?.name).join(' ')
}
