/*
 * Checks the rules behind the promotion, course and forum pages: periods and calendars, masked
 * names, coupon links, rewards, counts and likes. Most cases hand plain values to a function and
 * compare the result, with the current time passed in where it matters. Following a group is the
 * exception: it sends requests over time, so those tests run on a faked clock and record when each
 * request was made.
 */
import type { PaidGroup } from '@/common/api/activities'
import type { Course } from '@/pages/course/course'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { setLocale } from '@/common/messages'
import { withCodes } from '@/common/utils/code'
import { maskText } from '@/common/utils/mask'
import { rowOfCodes, webPathOf, withOwnText } from '@/pages/advanceShare/links'
import { rewardsOf } from '@/pages/checkIn/rewards'
import { markLiked, shownLikes } from '@/pages/course/course'
import { fansDays } from '@/pages/invite/fans-period'
import { shortNickname } from '@/pages/invite/poster'
import { asShown, followGroup } from '@/pages/spellGroup/follow-group'
import { isInRange, monthAfter, monthCells, selectDay } from '@/pages/teamOrder/calendar'
import { formatCount, hasContent, timeFrom } from '@/pages/user/discuss/texts'
import './uni'

describe('fans', () => {
  // The clock stands at five past midnight on 1 March 2024, so one day ago is the leap day, and a
  // detour through UTC would give a wrong day in zones ahead of it. Whole months are given by
  // their first day, at both ends.
  it.each<[Parameters<typeof fansDays>[0], string[]]>([
    [undefined, []],
    [{ daysAgo: [1, 1] }, ['2024-02-29', '2024-02-29']],
    [{ daysAgo: [6, 0] }, ['2024-02-24', '2024-03-01']],
    [{ from: '2023-05', to: '2023-07' }, ['2023-05-01', '2023-07-01']],
  ])('asks for the days of %j', (period, days) => expect(Object.values(fansDays(period, new Date(2024, 2, 1, 0, 5)))).toEqual(days))

  it('never shows a name whole', () => {
    // A long name keeps its last four characters, a short one its first. Seven characters still
    // count as short, as the next check shows, and empty or null gives an empty text.
    expect(['13912345678', 'tom', 'anna', '', null].map(name => maskText(name, { start: 0, shieldCode: '***' }))).toEqual(['***5678', 't***', 'a***', '', ''])
    expect(maskText('1234567')).toBe('1****')
  })

  it('cuts a nickname for the poster between characters', () => {
    // Each apple takes two UTF-16 units, so eleven of them have a length of 22. Cutting by
    // `length` would shorten too early or split a character in half.
    expect([11, 12].map(length => shortNickname('🍎'.repeat(length)))).toEqual(['🍎'.repeat(11), `${'🍎'.repeat(11)}...`])
  })
})

describe('the month calendar', () => {
  // The numbers are the blank cells before the first day and the days of the month. 1 February
  // 2026 is a Sunday, which leaves six blanks in a week that starts on Monday.
  it.each([['2026-02', 6, 28], ['2024-01', 0, 31], ['2024-02', 3, 29]])('lays out %s in weeks from Monday', (month, blanks, days) => {
    const cells = monthCells(month, new Date(2024, 1, 29, 23))
    // The first filled cell's index equals the number of blanks. The second value also proves that
    // nothing is padded after the last day.
    expect([cells.findIndex(Boolean), cells.length - blanks]).toEqual([blanks, days])
    expect(cells.filter(day => day?.now).map(day => day!.date)).toEqual(month === '2024-02' ? ['2024-02-29'] : [])
  })

  it('turns over the year', () => expect([monthAfter('2025-12', 1), monthAfter('2026-01', -1)]).toEqual(['2026-01', '2025-12']))

  // The taps are fed through `selectDay` one by one. A second tap before the start begins anew,
  // the same day twice is a range of one day, and a third tap drops the finished range.
  it.each([
    [['05-05', '05-03'], { start: '05-03' }],
    [['05-03', '05-03'], { start: '05-03', end: '05-03' }],
    [['05-28', '06-02'], { start: '05-28', end: '06-02' }],
    [['05-03', '05-07', '05-10'], { start: '05-10' }],
  ])('makes a range of the taps %j', (taps, range) => expect(taps.reduce(selectDay, undefined as ReturnType<typeof selectDay> | undefined)).toEqual(range))

  it('colours both ends and what lies between', () => {
    expect(['05-27', '05-28', '06-01', '06-02', '06-03'].map(day => isInRange({ start: '05-28', end: '06-02' }, day))).toEqual([false, true, true, true, false])
  })
})

describe('following a group', () => {
  // Two members are missing and, with the clock set to 12:00 below, an hour is left.
  const open = { groupNum: 3, nowNum: 1, headUrls: ['a'], overTime: '2026-05-20 13:00:00' }
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 4, 20, 12) }))
  afterEach(() => void vi.useRealTimers())

  function follow(respond: (count: number) => PaidGroup | null | Promise<never>) {
    const seconds: number[] = []
    const began = Date.now()
    const [onGroup, onFailure] = [vi.fn(), vi.fn()]
    // `push` returns the new length, so `respond` receives the number of the request while its
    // time is being noted.
    const following = followGroup(async () => respond(seconds.push((Date.now() - began) / 1000)), onGroup, onFailure)
    following.start()
    return { seconds, onGroup, onFailure, ...following }
  }

  it('asks quickly for a group that is not there yet, outlives a lost response, and ends with the group', async () => {
    // Two empty answers are each followed by a request one second later. From the open group at 2
    // on the gap is five seconds, the response lost at 7 included, and the finished group at 12
    // ends it.
    const { seconds, onGroup, onFailure } = follow(count => count < 3 ? null : count === 3 ? open : count === 4 ? Promise.reject(new Error('lost')) : withCodes<PaidGroup>({ ...open, state: 1 }))
    await vi.runAllTimersAsync()
    expect(seconds).toEqual([0, 1, 2, 7, 12])
    // A finished group is shown as full, although the response still says one member; the missing
    // pictures are filled with empty texts.
    expect(onGroup).toHaveBeenLastCalledWith(expect.objectContaining({ nowNum: 3, headUrls: ['a', '', ''] }))
    expect(onFailure).not.toHaveBeenCalled()
  })

  // The last columns are the number of requests and the second of the last one. Without a group
  // there are three gaps of 1 s and 116 of 5 s, so 583. An open group uses up its 120 requests at
  // 595 and gets one more at 3605, five seconds after its hour.
  it.each([
    ['that never comes', null, 120, 583],
    ['that stays open, but once more when its time is up', open, 121, 3605],
    ['whose end cannot be read', { ...open, overTime: 'soon' }, 120, 595],
  ])('gives up on a group %s', async (_, group, count, last) => {
    const { seconds } = follow(() => group)
    await vi.runAllTimersAsync()
    expect([seconds.length, seconds.pop()]).toEqual([count, last])
  })

  it('drops the response that is under way when the page goes, and does not repeat a refused first request', async () => {
    // The first request leaves at once, so stopping here cannot prevent it; only its response is
    // ignored. A first request that fails is reported once, unlike a later one, which is repeated.
    const left = follow(() => open)
    left.stop()
    const refused = follow(() => Promise.reject(new Error('refused')))
    await vi.runAllTimersAsync()
    expect([left.seconds, left.onGroup.mock.calls, refused.seconds, refused.onFailure.mock.calls.length]).toEqual([[0], [], [0], 1])
  })

  it('reads a state that comes as text', () => expect(asShown({ ...open, state: '0' as never }).state).toBe(0))
})

describe('coupon codes', () => {
  // With both scopes given, the category wins over the subarea. Kind 5 goes by the id in the last
  // argument and ignores the category.
  it.each([
    ['1', { categoryIds: '12' }, '/public/register'],
    ['3', { categoryIds: '12', subareaIds: '7' }, '/classify/12'],
    ['4', { subareaIds: '7' }, '/classify/subarea/7'],
    ['2', {}, '/classify/search'],
    ['5', { categoryIds: '12' }, '/classify/goods/9'],
  ])('finds the web path of kind %s', (kind, scope, path) => expect(webPathOf(kind, scope, '9')).toBe(path))

  it('hands over one code with its link, and of several their coupon', () => {
    const code = { couponId: '6', shareUrl: 'https://s/?a=1', couponShareCode: 'C' }
    // The link already has a query, so the parameters are appended with `&`, and a missing scope
    // stays as an empty value.
    expect(rowOfCodes([code], { categoryIds: '1,2' })).toEqual({ couponId: '', couponShareCode: 'C', shareUrl: 'https://s/?a=1&couponShareCode=C&categoryId=1,2&subareaId=' })
    expect(rowOfCodes([code, code], {})).toEqual({ couponId: '6', couponShareCode: '', shareUrl: '' })
  })

  // Without encoding, the `&` would start another parameter and the `#` would end the query.
  it('keeps the user\'s words from cutting the link', () => expect(withOwnText('u', '送你 5% & #1')).toBe('u&shareCustom=送你%205%25%20%26%20%231'))
})

it('names a check-in\'s rewards by their accounts', () => {
  // The extra reward's account is not in the list, so its amount of 5 stands without a name; type
  // 2 adds no second row.
  const day = { id: 1, pint: 2, rewardWhither: 'yue', extraPint: 5, extraStatus: 1, extraRewardType: 1, extraRewardWhither: 'other' }
  const accounts = [{ strategy: 'yue', name: '余额' }]
  expect(rewardsOf(withCodes(day), accounts, '￥').map(({ amount, account }) => amount + account)).toEqual(['￥ 2余额', '5'])
  expect(rewardsOf(withCodes({ ...day, extraRewardType: 2 }), accounts, '￥')).toHaveLength(1)
})

it('writes the forum\'s counts and ages, and knows an emptied editor', async () => {
  await setLocale('zh_CN')
  // Exactly 10,000 is still written out.
  expect([10_000, 11_000].map(formatCount)).toEqual(['10000', '1.1w'])
  // Ages are rounded down: 23 hours and 59 minutes read as 23 hours. A time three minutes ahead,
  // as from a clock that differs, counts as just now.
  expect(['05-20 12:03:00', '05-20 11:01:00', '05-19 12:01:00', '05-18 12:00:00', '01-01 12:00:00'].map(time => timeFrom(`2026-${time}`, new Date(2026, 4, 20, 12).getTime())))
    .toEqual(['刚刚', '59分钟前', '23小时前', '2天前', '2026-01-01'])
  expect([{ html: '<p><br></p>', text: '\n' }, { html: '<p><img src="a"></p>', text: '\n' }].map(hasContent)).toEqual([false, true])
})

it('makes up a course\'s likes only when the server has none', () => {
  // A count of 0 from the server is kept, not replaced. The made-up 150 falls to 3 for a course
  // with 3 views.
  expect([{ id: 7, views: 1000 }, { id: 140 }, { id: 140, views: 3 }, { id: 7, views: 1000, likes: 0 }].map(shownLikes)).toEqual([117, 150, 3, 0])
})

// From a shown 117 a like makes 118. Taking one back at 0 stays at 0, and liking what is already
// liked changes nothing.
it.each([
  [{}, true, 118],
  [{ isLiked: true, likes: 0 }, false, 0],
  [{ isLiked: true, likes: 5 }, true, 5], // its page tells of a like that failed, too
])('counts a like on from what the list shows: %j', (state, isLiked, likes) => {
  const course = withCodes<Course>({ id: 7, views: 1000, ...state })
  markLiked(course, isLiked, shownLikes(course))
  expect(course).toMatchObject({ isLiked, likes })
})
