/*
 * Keeps the town's small stores in one table and derives two things from it at load: the stores as
 * the catalogue wants them, and their premises, with hours, spending and photos, looked up by
 * store id. As both come from the same row, a store is added or changed in one place. Three more
 * stores have only their premises here, and any other id gets an ordinary set, so a lookup always
 * has an answer.
 */
import type { Store } from '../catalogue/stores'
import type { Ground } from '../pictures'
import { picture } from '../pictures'

/** What a store around the corner is besides a seller. It stands at the town's place of its name. */
interface Premises {
  /** A first-level category of the nearby stores. */
  industry: string
  /**
   * Opening and closing time. A closing time before the opening one is on the next day, as in
   * 17:30-03:00, so the two can't simply be compared in order.
   */
  hours: string
  /** What a guest spends on average. */
  perHead: number
  /** Things on its photos. */
  art: string[]
  /** Beer cards of a day: its quota, and those sold. */
  beerCards?: [limit: number, sold: number]
}

/**
 * Columns are read by position, and both readers below skip some with bare commas, so a new column
 * in the middle means changing both. The art is a list of icon names parted by single spaces.
 */
type Row = [id: string, name: string, industry: string, hours: string, perHead: number, score: number, ground: Ground, art: string, description: string]

const rows: Row[] = [
  ['31', '一碗清汤米粉', '110', '06:00-14:30', 16, 4.8, 'cream', 'steaming-bowl hot-pepper egg', '筒子骨熬足八小时，米粉当天现切。'],
  ['32', '老灶台家常菜', '110', '10:30-21:30', 62, 4.6, 'rose', 'shallow-pan-of-food cooked-rice hot-pepper', '柴火灶，家常味，小炒都是现点现做。'],
  ['33', '早安包子铺', '110', '05:30-11:00', 9, 4.7, 'sand', 'dumpling glass-of-milk egg', '皮薄馅大，卖完就收摊。'],
  ['34', '望溪饭店', '110', '11:00-22:00', 118, 4.4, 'sky', 'fish pot-of-food teapot', '临溪而坐，河鲜是招牌。'],
  ['35', '半亩咖啡', '140', '08:00-22:00', 32, 4.9, 'sand', 'hot-beverage shortcake potted-plant', '自家烘豆，院子里有一棵桂花树。'],
  ['36', '三婶甜酒铺', '140', '09:00-21:00', 14, 4.5, 'rose', 'bowl-with-spoon dango honey-pot', '糯米甜酒，做了三十年。'],
  ['37', '桥头酸奶店', '140', '10:00-22:30', 21, 4.3, 'lilac', 'ice-cream strawberry blueberries', '当天的鲜奶，当天的酸奶。'],
  ['38', '炭香小院烧烤', '150', '17:30-03:00', 76, 4.6, 'cream', 'oden beer-mug fire', '果木炭火，烤到凌晨三点。'],
  ['39', '小满便利店', '160', '00:00-23:59', 18, 4.5, 'mint', 'convenience-store rice-ball beverage-box', '什么时候来，灯都亮着。'],
  ['40', '云麓超市', '160', '07:30-22:30', 54, 4.2, 'sky', 'shopping-cart red-apple leafy-green', '街坊的菜篮子，晚八点后生鲜七折。'],
  ['41', '南湖超市', '160', '08:00-22:00', 47, 3.9, 'mint', 'basket carrot glass-of-milk', '柴米油盐，一次买齐。'],
  ['42', '一叶花店', '170', '09:00-20:30', 89, 4.9, 'rose', 'bouquet tulip sunflower', '每周二、周五到新花。'],
  ['43', '书院路书店', '180', '09:30-21:30', 45, 4.8, 'cream', 'books open-book hot-beverage', '一楼新书，二楼旧书，都可以坐下来看。'],
  ['44', '橘子巷文具店', '180', '07:00-19:00', 15, 4.4, 'sand', 'pencil crayon backpack', '开在小学门口的老文具店。'],
  ['45', '溪畔茶馆', '130', '10:00-23:00', 58, 4.7, 'mint', 'teapot teacup-without-handle chess-pawn', '一壶茶，一盘棋，一个下午。'],
  ['46', '南湖体育馆', '190', '08:00-22:00', 40, 4.5, 'sky', 'badminton basketball ping-pong', '十二片羽毛球场，两片室内篮球场。'],
  ['47', '安心大药房', '210', '07:30-23:00', 36, 4.6, 'mint', 'pill stethoscope adhesive-bandage', '执业药师在岗，免费量血压。'],
  ['48', '快修手机维修', '220', '09:30-21:00', 160, 4.1, 'lilac', 'wrench mobile-phone battery', '当面维修，立等可取。'],
]

/**
 * The first icon of the art is the logo, and the one score fills all three. The count of
 * collectors is made up from the row: store 31, at 16 a head, has 16 * 3 + 31 = 79.
 */
export const smallStores = rows.map(([id, name, , , perHead, score, ground, art, description]): Store => ({
  id,
  name,
  logo: picture(art.split(' ')[0], ground, 200, 200),
  type: 2,
  hasOwn: 0,
  description,
  customerServiceUrl: `40000010${id}`,
  collectedCount: perHead * 3 + Number(id),
  scores: [score, score, score],
  groupings: [],
}))

/**
 * Keys of an object are text, so the numbers written here and the ids from the rows work alike.
 * The written entries come last and would replace a row with the same id.
 */
const premises: Record<string, Premises> = {
  ...Object.fromEntries(rows.map(([id, , industry, hours, perHead, , , art]) => [id, { industry, hours, perHead, art: art.split(' ') }])),
  21: { industry: '140', hours: '07:00-21:00', perHead: 34, art: ['baguette-bread', 'croissant', 'birthday-cake'] },
  22: { industry: '150', hours: '17:00-02:00', perHead: 96, art: ['clinking-beer-mugs', 'meat-on-bone', 'french-fries'], beerCards: [30, 12] },
  23: { industry: '120', hours: '09:00-20:00', perHead: 42, art: ['bubbles', 'coat', 'running-shoe'] },
}
// These lines cover a quota sold out, one with 7 of 10 left, and a quota of nothing. They need the
// rows of stores 38 to 40: without one, the assignment would throw at load.
premises[38].beerCards = [20, 20]
premises[39].beerCards = [10, 3]
premises[40].beerCards = [0, 0]

/**
 * One object is shared by all stores that have no entry, so a caller that changed it would change
 * it for all of them. It has no beer cards.
 */
const ordinary: Premises = { industry: '120', hours: '09:00-21:00', perHead: 68, art: ['sparkles', 'potted-plant', 'couch-and-lamp'] }

export const premisesOf = (storeId: string) => premises[storeId] ?? ordinary
