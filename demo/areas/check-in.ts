import type { CheckInConfig, CheckInDay, CheckInRecord } from '../../src/common/api/check-in'
import type { Plain } from '../../src/common/utils/code'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import type { World } from '../world'
import { moveMoney } from '../account/wallet'
import { dateTime, dayMs } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { paged, Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

/** Points for each day of a run, and what its third and its last day add. */
const week = [[5, 0], [5, 0], [10, 20], [10, 0], [15, 0], [15, 0], [20, 50]]

const dayOf = (time: number) => dateTime(time).slice(0, 10)

/** Each check-in with its place in the week, the newest first. The demo's shopper is two days into a run. */
const checkInsOf = defineState(world => (isNewcomer(world) ? [] : [[1, 1], [2, 0], [6, 3], [7, 2], [8, 1], [9, 0]])
  .map(([daysAgo, place]) => ({ time: Date.now() - daysAgo * dayMs, place })))

/** How many days of the present run are done. A missed day starts it anew, and so does a full week. */
function runOf(world: World) {
  const [last] = checkInsOf(world)
  const isday = !!last && dayOf(last.time) === dayOf(Date.now())
  if (isday)
    return { isday, done: last.place + 1 }
  return { isday, done: last && dayOf(last.time) === dayOf(Date.now() - dayMs) ? (last.place + 1) % week.length : 0 }
}

function rewardsAt(place: number): Required<Pick<CheckInRecord, 'remark' | 'point'>>[] {
  const [daily, extra] = week[place]
  return [{ remark: '每日签到', point: daily }, ...extra ? [{ remark: `连续签到 ${place + 1} 天`, point: extra }] : []]
}

export const routes: Routes = {
  'GET customer/api/check/getCheckFig': ({ world }) => {
    const { isday, done } = runOf(world)
    const list = week.map(([pint, extraPint], place): Plain<CheckInDay> => ({
      id: place + 1,
      isCheck: place < done,
      pint,
      rewardWhither: 'jifen',
      extraPint,
      extraStatus: !!extraPint,
      extraRewardType: 1,
      extraRewardWhither: 'jifen',
    }))
    return { data: { backgroundUrl: '', isday, list } satisfies Plain<CheckInConfig> }
  },
  'POST customer/api/check/userCheck': ({ world }) => {
    const { isday, done } = runOf(world)
    if (isday)
      throw new Refusal('今日已签到')
    // Like all points that are earned, they wait for their release: that is the part which the points' page shows
    moveMoney(world, ...rewardsAt(done).map(({ remark, point }) => ({ strategy: 'jifen', amount: point, type: 'reward' as const, remark, frozen: true })))
    checkInsOf(world).unshift({ time: Date.now(), place: done })
    return { msg: '签到成功' }
  },
  'GET customer/api/check/getRegulationTxt': () => ({
    data: '<ol style="line-height:2;"><li>每天可签到一次，积分即时到账。</li><li>连续签到 3 天、7 天另有奖励。</li><li>中断一天或签满 7 天后，从第一天重新开始。</li></ol>',
  }),
  'GET customer/api/check/records': ({ world, data }) => paged(
    checkInsOf(world).flatMap(({ time, place }) =>
      rewardsAt(place).map((reward, i): CheckInRecord => ({ id: `${time}${i}`, createTime: dateTime(time), ...reward }))),
    data,
  ),
}

export const services: Service[] = [
  { group: 'offers', text: '每日签到', icon: 'calendar-2-line', link: toPage('/pages/checkIn/index') },
  { group: 'offers', text: '签到明细', icon: 'history-line', link: toPage('/pages/checkIn/detail') },
  { group: 'offers', text: '签到规则', icon: 'question-line', link: toPage('/pages/checkIn/rules') },
]
