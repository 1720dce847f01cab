/*
 * Builds two lists of films at load, those now showing and those still to come, and publishes a
 * poster for each film on the way. Grade, people, length and format follow from the id by
 * remainders, so they look varied but are the same on every run. Release dates are not part of the
 * stored films: filmsToCome adds them to copies on each call, so they keep their distance from the
 * present day.
 */
import type { Film as ApiFilm, CinemaFilm } from '../../src/common/api/movies'
import { icons } from '@iconify-json/fluent-emoji-flat'
import { hoursFromNow } from '../catalogue/time'
import { publishFile } from '../files'

function poster(id: number, name: string, emoji: string) {
  // Neighbouring ids lie 67 degrees apart on the colour wheel: 501 gives 87, and 502 gives 154.
  const hue = id * 67 % 360
  // A name of up to five characters is set at size 52, and a longer one shrinks to fit the width:
  // twelve characters get 260 / 12, about 21.7. The emoji must be a name in the icon set, or
  // reading its body throws while the module loads.
  return publishFile(`poster-${id}.svg`, {
    type: 'image/svg+xml',
    content: `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="420" viewBox="0 0 300 420">
<linearGradient id="sky" x2="0" y2="1"><stop stop-color="hsl(${hue},65%,52%)"/><stop offset="1" stop-color="hsl(${hue + 40},60%,14%)"/></linearGradient>
<rect width="300" height="420" fill="url(#sky)"/><circle cx="150" cy="165" r="118" fill="#fff" opacity=".16"/>
<svg x="60" y="75" width="180" height="180" viewBox="0 0 32 32">${icons.icons[emoji].body}</svg>
<text x="150" y="350" fill="#fff" font-family="serif" font-size="${Math.min(52, 260 / name.length)}" font-weight="700" text-anchor="middle">${name}</text>
<text x="150" y="388" fill="#fff" opacity=".7" font-size="16" letter-spacing="6" text-anchor="middle">全国影院</text>
</svg>`,
  })
}

/**
 * With eleven names, the steps 0, 2, 5 and 7 in film land on four different people, so a director
 * is never in the cast and nobody is named twice. A list of another length can break this; with
 * five names, step 5 would be the director again.
 */
const people = ['沈知遥', '陆星野', '顾南乔', '程屿', '苏禾', '江叙白', '温以宁', '贺云川', '许听澜', '林见鹿', '叶舟']
const person = (number: number) => people[number % people.length]

function film(id: number, name: string, emoji: string, filmTypes = '剧情') {
  // Film 501 gets grade 8.2 + 12 / 10 = 9.4, a length of 96 + 33 = 129 minutes, and 3D, as 501
  // divides by 3. Grades stay within 8.2 to 9.6, and lengths within 96 to 140.
  return {
    id,
    name,
    filmTypes,
    pic: poster(id, name, emoji),
    grade: (8.2 + id * 7 % 15 / 10).toFixed(1),
    director: person(id),
    cast: [2, 5, 7].map(step => person(id + step)).join(' '),
    duration: 96 + id * 13 % 45,
    planType: id % 3 === 0 ? '3D' : '2D',
  } satisfies ApiFilm & Pick<CinemaFilm, 'filmTypes' | 'duration' | 'planType'>
}

export type Film = ReturnType<typeof film>

/**
 * The order matters at the end: the timetable gives its late shows to whichever film is last here.
 */
export const hotFilms = [
  film(501, '星海归途', 'rocket', '科幻/冒险'),
  film(502, '长街灯火', 'red-paper-lantern', '剧情/家庭'),
  film(503, '小狐狸的邮局', 'fox', '动画/喜剧'),
  film(504, '第七把钥匙', 'old-key', '悬疑/犯罪'),
  film(505, '向日葵来信', 'sunflower', '爱情'),
  film(506, '深蓝八千米', 'spouting-whale', '纪录'),
  film(507, '面馆风云之最后一碗阳春面', 'steaming-bowl', '喜剧'),
  film(508, '雪线之上', 'snow-capped-mountain', '动作/冒险'),
]

const coming = [
  ['云端列车', 'locomotive'],
  ['月亮修理铺', 'crescent-moon'],
  ['南风渡口', 'sailboat'],
  ['企鹅上班记', 'penguin'],
  ['无声的琴房', 'violin'],
  ['火山脚下', 'volcano'],
  ['纸鸢少年', 'kite'],
  ['机器人阿九', 'robot'],
  ['枫叶旅社', 'maple-leaf'],
  ['沙海驼铃', 'two-hump-camel'],
  ['终场三分', 'basketball'],
].flatMap(([name, emoji]) => [[name, emoji], [`${name}2`, emoji]])

/**
 * First parts sit at even positions and sequels at odd ones, and filmsToCome relies on that. Ids
 * follow the position, so a new pair in the middle changes the ids and posters of all after it.
 */
const comingFilms = coming.map(([name, emoji], i) => film(601 + i, name, emoji))

/** The first parts come out one after the other, and their sequels after them. */
export function filmsToCome() {
  // The first film comes out in 7 days and the last first part (i = 20) in 67. Sequels wait 180
  // days more, so the earliest (i = 1) comes in 190, after all first parts.
  return comingFilms
    .map((film, i) => ({ ...film, publishTime: `${hoursFromNow(24 * (7 + i * 3 + i % 2 * 180)).slice(0, 10)} 00:00:00` }))
    .sort((a, b) => a.publishTime.localeCompare(b.publishTime))
}
