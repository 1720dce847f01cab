/*
 * Lays out a town as plain data, in metres from its middle, with x growing to the east and y to
 * the south. Streets, areas and places share one straight plan, and nothing here is bent or
 * repeated. The search code bends a place, moves it to the copy nearest the shopper and turns that
 * into latitude and longitude, but takes its house number from the straight plan. The table of
 * places is written by kind and title, and flattened once at load into a list with ids.
 */
import type { Spot } from './ground'

/**
 * The field at is the x of an avenue or the y of a road, so the gap to a place is a plain
 * difference. The place at [30, -95] is 120 m from the avenue at -90 but 35 m from the road at
 * -60, so its address is on that road, with number round(2030 / 8) + 1 = 255.
 */
interface Street { name: string, width: number, at: number }

const main = 26
const wide = 18
const narrow = 10

/** Streets that run north and south, by their distance to the east … */
export const avenues: Street[] = [
  { name: '西岭路', width: narrow, at: -1720 },
  { name: '沿溪路', width: narrow, at: -1130 },
  { name: '青枫路', width: wide, at: -760 },
  { name: '橘子巷', width: narrow, at: -400 },
  { name: '云麓大道', width: main, at: -90 },
  { name: '银杏街', width: narrow, at: 290 },
  { name: '书院路', width: wide, at: 670 },
  { name: '竹影巷', width: narrow, at: 1040 },
  { name: '东渠路', width: wide, at: 1430 },
]

/** … and those that run west and east, by their distance to the south. */
export const roads: Street[] = [
  { name: '北塘路', width: narrow, at: -1640 },
  { name: '学府路', width: wide, at: -1230 },
  { name: '稻香街', width: narrow, at: -800 },
  { name: '望溪大道', width: main, at: -420 },
  { name: '花圃路', width: narrow, at: -60 },
  { name: '石桥路', width: wide, at: 360 },
  { name: '茶亭街', width: narrow, at: 760 },
  { name: '南湖路', width: wide, at: 1200 },
  { name: '砖窑巷', width: narrow, at: 1620 },
]

export const river = { name: '柳溪', at: -1420, width: 170 }

/**
 * As y grows to the south, top is the smaller number and bottom the larger one. The first park,
 * from 360 to 760, is 400 m high.
 */
export interface Area { left: number, top: number, right: number, bottom: number }

/**
 * Nearly all edges are street lines: the first park fills the block between the avenues at -400
 * and -90 and the roads at 360 and 760. If one of these streets moves, the park has to be moved by
 * hand.
 */
export const parks: Area[] = [
  { left: -400, right: -90, top: 360, bottom: 760 },
  { left: 670, right: 1430, top: -1230, bottom: -800 },
  { left: -1330, right: -1130, top: -1640, bottom: 1620 },
]

/**
 * Each lake lies within a park, the first one in the first park and the second in the second, so a
 * change to a park's edges must leave room for its lake.
 */
export const lakes: Area[] = [
  { left: -340, right: -190, top: 450, bottom: 640 },
  { left: 900, right: 1200, top: -1130, bottom: -920 },
]

/** Colours of the places on the map. */
export const kinds = {
  餐饮: '#f08a3c',
  购物: '#e0619a',
  小区: '#8a93a6',
  学校: '#8d76d8',
  医疗: '#e8615a',
  交通: '#4a8fe7',
  公园: '#4fae6a',
  生活服务: '#3fa9a3',
}

/**
 * The keys of the colour table are the list of kinds. A kind added there is a type error in the
 * table of places until it has a group of its own, even an empty one.
 */
type Kind = keyof typeof kinds

export interface Place extends Spot { id: string, title: string, kind: Kind }

/** Where the places lie on the plan, in metres to the east and to the south of the middle. */
const named: Record<Kind, Record<string, [x: number, y: number]>> = {
  餐饮: {
    麦垄手工面包房: [30, -95],
    梧桐里精酿小馆: [255, 120],
    一碗清汤米粉: [-130, 35],
    溪畔茶馆: [-1090, -250],
    老灶台家常菜: [330, -380],
    早安包子铺: [-360, -90],
    半亩咖啡: [630, 60],
    三婶甜酒铺: [-720, 320],
    炭香小院烧烤: [1000, 320],
    豆花巷口: [-430, -770],
    望溪饭店: [120, -455],
    桥头酸奶店: [710, 400],
  },
  购物: {
    望溪生活广场: [90, -360],
    稻香菜市场: [-560, -760],
    小满便利店: [-50, 20],
    云麓超市: [-140, -260],
    橘子巷文具店: [-370, -230],
    一叶花店: [250, -20],
    书院路书店: [630, -210],
    东渠家居城: [1480, 250],
    南湖超市: [-160, 1160],
  },
  小区: {
    云麓花园: [100, 160],
    银杏里: [420, 90],
    柳溪苑: [-950, -200],
    枫林小区: [-600, 130],
    石桥新村: [460, 540],
    书香雅苑: [860, -230],
    稻香佳苑: [-250, -610],
    橘香名邸: [-270, 170],
    南湖家园: [120, 980],
    竹影公寓: [1220, 150],
    北塘小区: [300, -1430],
    西岭新城: [-1850, 250],
  },
  学校: {
    青枫小学: [-580, -240],
    柳溪中学: [-940, 560],
    望溪幼儿园: [180, -230],
    书院高级中学: [850, 560],
    学府路职业学院: [-200, -1030],
  },
  医疗: {
    云麓社区卫生服务中心: [-260, -130],
    稻香医院: [480, -610],
    安心大药房: [50, 325],
    南湖中医诊所: [460, 1165],
  },
  交通: {
    云麓大道地铁站: [-90, -420],
    石桥路地铁站: [670, 360],
    花圃路公交站: [60, -60],
    青枫路停车场: [-800, -110],
    稻香汽车站: [1430, -760],
  },
  公园: {
    镜湖公园: [-140, 560],
    柳溪滨水步道: [-1230, 60],
    书院植物园: [1100, -860],
  },
  生活服务: {
    青屿洗护生活馆: [-45, 120],
    稻香镇政务服务中心: [240, -620],
    云麓邮局: [-130, 320],
    快修手机维修: [330, 200],
    柳溪派出所: [-720, -380],
    少年宫: [480, -250],
    稻香影院: [150, -390],
    南湖体育馆: [860, 980],
  },
}

/**
 * Ids count up from 1001 in the order of the table: the twelve places to eat take 1001 to 1012,
 * and the first shop gets 1013. A place put in anywhere but at the end shifts the ids of all that
 * follow it.
 */
export const places: Place[] = Object.entries(named)
  .flatMap(([kind, spots]) => Object.entries(spots).map(([title, [x, y]]) => ({ title, kind: kind as Kind, x, y })))
  .map((place, i) => ({ id: String(1001 + i), ...place }))
