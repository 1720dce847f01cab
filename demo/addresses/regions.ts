import { chinaRegions } from './china'

/** Regions by name, each with those inside it. The last level is a list in one text; an empty one ends there. */
export interface RegionTree { [name: string]: RegionTree | string }

export interface Region { id: number, name: string }

/** The countries that the shop sends to, by calling code. */
const countries: Record<string, RegionTree> = {
  86: chinaRegions(),
  852: {
    香港岛: { 中西区: '中环,上环,西营盘,坚尼地城', 湾仔区: '湾仔,铜锣湾,跑马地', 东区: '北角,鲗鱼涌,柴湾', 南区: '薄扶林,香港仔,赤柱' },
    九龙: { 油尖旺区: '尖沙咀,油麻地,旺角', 深水埗区: '深水埗,长沙湾,美孚', 九龙城区: '何文田,红磡,九龙塘', 黄大仙区: '', 观塘区: '' },
    新界: '荃湾区,屯门区,元朗区,北区,大埔区,沙田区,西贡区,葵青区,离岛区',
  },
  853: { 澳门半岛: '花地玛堂区,圣安多尼堂区,大堂区,望德堂区,风顺堂区', 氹仔: '嘉模堂区', 路环: '圣方济各堂区' },
  65: { 中区: '乌节,武吉知马,滨海湾,牛车水', 东区: '勿洛,淡滨尼,巴西立', 北区: '兀兰,义顺,三巴旺', 东北区: '盛港,榜鹅,后港', 西区: '裕廊东,武吉巴督,金文泰' },
  60: { 吉隆坡: '武吉免登,孟沙,蕉赖,甲洞', 雪兰莪州: '八打灵再也,莎阿南,梳邦再也,巴生', 槟城州: '乔治市,北海,大山脚', 柔佛州: '新山,峇株巴辖,麻坡' },
  81: { 东京都: '港区,新宿区,涩谷区,世田谷区,台东区', 大阪府: { 大阪市: '北区,中央区,天王寺区', 堺市: '堺区,北区' }, 京都府: { 京都市: '中京区,东山区,左京区', 宇治市: '' }, 北海道: { 札幌市: '中央区,北区', 函馆市: '' } },
  82: { 首尔特别市: '江南区,麻浦区,中区,钟路区', 釜山广域市: '海云台区,中区,水营区', 京畿道: '水原市,城南市,高阳市', 济州特别自治道: '济州市,西归浦市' },
  44: { 英格兰: { 伦敦: '卡姆登,威斯敏斯特,哈克尼,格林尼治', 曼彻斯特: '', 伯明翰: '', 牛津: '' }, 苏格兰: '爱丁堡,格拉斯哥', 威尔士: '加的夫,斯旺西', 北爱尔兰: '贝尔法斯特' },
  61: { 新南威尔士州: '悉尼,纽卡斯尔,伍伦贡', 维多利亚州: '墨尔本,吉朗', 昆士兰州: '布里斯班,黄金海岸', 西澳大利亚州: '珀斯' },
  1: { 加利福尼亚州: '洛杉矶,旧金山,圣迭戈,圣何塞', 纽约州: { 纽约市: '曼哈顿,布鲁克林,皇后区,布朗克斯', 布法罗: '' }, 华盛顿州: '西雅图,斯波坎', 得克萨斯州: '休斯敦,奥斯汀,达拉斯' },
}

const insides = new Map<number, Region[]>()
let count = 0

function number(tree: RegionTree | string): Region[] {
  const names = typeof tree === 'string' ? tree.split(',').filter(Boolean) : Object.keys(tree)
  return names.map((name) => {
    const id = 1000 + ++count
    insides.set(id, number(typeof tree === 'string' ? '' : tree[name]))
    return { id, name }
  })
}

const provinces = new Map(Object.entries(countries).map(([callingCode, tree]) => [callingCode, number(tree)]))

export const provincesOf = (callingCode = '86') => provinces.get(String(callingCode)) ?? []

export const regionsIn = (id: unknown) => insides.get(Number(id)) ?? []

/** The regions that an address begins with, from the province down, and what is left of its text. */
export function splitRegions(address: string, callingCode?: string) {
  const found: Region[] = []
  let rest = address.trim()
  let choice = provincesOf(callingCode)
  while (true) {
    // A city that is a province of its own is written once
    const named = choice.find(({ name }) => rest.startsWith(name))
    const region = named ?? choice.find(({ name }) => name === found[0]?.name)
    if (!region)
      return { regions: found, rest }
    found.push(region)
    if (named)
      rest = rest.slice(named.name.length).trim()
    choice = regionsIn(region.id)
  }
}
