/*
 * Checks how the statistics screens load, guard and write their figures. Each test registers
 * canned responses by path with answer(), runs the real composables and functions against them,
 * then reads the returned refs or what the simulated phone recorded: requests, toasts and storage.
 * Before each test the clock is faked and a shop token is stored, and the reactions to responses
 * are installed so that refusals turn into toasts. Late responses are played with holdBack, which
 * parts the sending of a request from its arrival. The last tests feed plain records to the
 * functions that build charts and tables.
 */
import type { SentRequest } from './uni'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getTokenStatistics } from '@/common/api/statistics'
import { reactToRequests } from '@/common/request-reactions'
import { useUserStore } from '@/common/stores'
import { queueFigures } from '@/pages/charts/queue-figures'
import { reportTables } from '@/pages/charts/report-tables'
import { useReadWord } from '@/pages/charts/use-read-word'
import { daysOf } from '@/pages/dataPanel/period'
import { usePanelAccess } from '@/pages/dataPanel/use-panel-access'
import { usePanelFigures } from '@/pages/dataPanel/use-panel-figures'
import { answer, phone } from './uni'

/**
 * Vitest moves vi.mock above the imports, so the object that its factory writes to has to be
 * hoisted too. The mock keeps the hook registered last, and a test calls page.show() to act out
 * the page's return to the screen.
 */
const page = vi.hoisted(() => ({ show: () => {} }))
vi.mock('@dcloudio/uni-app', () => ({ onShow: (hook: () => void) => page.show = hook, onHide() {}, onUnload() {} }))

beforeEach(() => {
  vi.useFakeTimers()
  phone.storage.set('token', 'shop')
  reactToRequests()
})
afterEach(() => void vi.useRealTimers())

/** Keeps the responses at a path back; the function that it gives lets them go. */
function holdBack(path: string, response: object) {
  // A promise runs its executor at once, so release already resolves the held response when it is
  // returned; the empty function only gives the variable its first value.
  let release = () => {}
  const held = new Promise<object>(resolve => release = () => resolve(response))
  answer(path, () => held)
  return release
}

// Weeks start on Monday: Sunday 1 June 2025 reaches back to 26 May, Monday 2 June starts a week of
// its own, and 1 January 2025 reaches into the year before. The choice 全部 gives empty strings for
// both ends.
it.each([
  ['全部', '2025-06-01', '', ''],
  ['今日', '2025-06-01', '2025-06-01', '2025-06-01'],
  ['本周', '2025-06-01', '2025-05-26', '2025-06-01'], // a Sunday
  ['本周', '2025-06-02', '2025-06-02', '2025-06-02'],
  ['本周', '2025-01-01', '2024-12-30', '2025-01-01'],
  ['本月', '2025-03-31', '2025-03-01', '2025-03-31'],
] as const)('%s on %s runs from "%s" to "%s"', (choice, today, startTime, endTime) => {
  // The first and last seconds of a day must give the same period. A time text without a zone is
  // read as local time, so the rows hold in whichever zone the tests run.
  for (const time of ['00:00:01', '23:59:59'])
    expect(daysOf(choice, new Date(`${today}T${time}`))).toEqual({ startTime, endTime })
})

describe('the data panel', () => {
  const may = { startTime: '2025-05-01', endTime: '2025-05-31' }
  const june = { startTime: '2025-06-01', endTime: '2025-06-30' }
  const isOfMay = ({ url }: SentRequest) => url.includes('2025-05')

  function openPanel() {
    // The number tells where a figure came from: 5 and 50 belong to May, 6 and 60 to June. Tests
    // register narrower answers on top of this one.
    answer('platform/', request => ({ code: 200, data: { allMoney: isOfMay(request) ? 5 : 6, allProfit: isOfMay(request) ? 50 : 60 } }))
    answer('h_transaction_type', { code: 200, data: [{ dictValue: '00', dictLabel: '充值' }] })
    const onSessionOver = vi.fn()
    const scope = effectScope()
    // The effect scope takes the place of a component, so close() sets off whatever the composable
    // does when its owner goes away.
    return { ...scope.run(() => usePanelFigures(onSessionOver))!, onSessionOver, close: () => scope.stop() }
  }

  it('never shows the figures of an earlier choice, whether they come late or the new ones fail', async () => {
    const { load, figures, failure } = openPanel()
    const release = holdBack('platform/data?startTime=2025-05', { code: 200, data: { allMoney: 5 } })
    const slow = load(may)
    // Lets May's other parts arrive while its turnover is still held, so there is an old profit of
    // 50 that June must not inherit.
    await vi.runAllTimersAsync()
    expect(figures.profit?.allProfit).toBe(50)
    answer('profit/data', { code: 500, msg: '系统繁忙' })
    await load(june)
    release()
    await slow
    // May's late 5 does not replace June's 6, and June's refused profit leaves a gap instead of
    // May's 50.
    expect([figures.turnover?.allMoney, figures.profit, failure.value]).toEqual([6, undefined, '系统繁忙'])

    // A new object with the same dates is the same choice, so a failed reload keeps the 6 that is
    // already there.
    answer('platform/data', { code: 500, msg: '系统繁忙' })
    await load({ ...june })
    expect(figures.turnover?.allMoney).toBe(6)
  })

  // Two things end the session: code 401, and the message 请先登录 even under code 500. Other refusals
  // and a lost network do not.
  it.each([
    ['one part is refused', 'new/count', { code: 500, msg: '系统繁忙' }, false],
    ['the network is lost', 'platform/', () => Promise.reject(new Error('request:fail')), false],
    ['one part asks for a login', 'new/count', { code: 500, msg: '请先登录' }, true],
    ['one part says 401', 'new/count', { code: 401, msg: '' }, true],
    ['a busy server refuses all', 'platform/', { code: 500, msg: '系统繁忙' }, false],
  ])('knows whether its session is over when %s, and leaves the shop\'s login alone', async (_, path, response, isOver) => {
    const { load, onSessionOver } = openPanel()
    answer(path, response)
    await load(may)
    expect(onSessionOver.mock.calls.length > 0).toBe(isOver)
    expect(phone.storage.get('token')).toBe('shop')
  })

  it('tells a refusal once, though four requests meet it', async () => {
    const { load } = openPanel()
    answer('platform/', { code: 500, msg: '请先登录' })
    await load(may)
    await vi.runAllTimersAsync()
    expect(phone.toasts).toEqual(['请先登录'])
  })

  it('ignores the refusals of a session that it has left', async () => {
    const { load, close, onSessionOver } = openPanel()
    const release = holdBack('platform/', { code: 401 })
    const late = load(may)
    close()
    release()
    await late
    expect(onSessionOver).not.toHaveBeenCalled()
  })

  it('waits for the names of the categories, and fetches them again with the next choice', async () => {
    const { open, load, failure, categoryOf } = openPanel()
    answer('h_transaction_type', { code: 500, msg: '系统繁忙' })
    await open()
    expect([phone.requests.length, failure.value]).toEqual([1, '系统繁忙'])
    // Newer answers stand in front, so this removes the refusal and uncovers the answer that
    // openPanel gave for the categories.
    phone.answers.shift()
    await load(may)
    await vi.runAllTimersAsync()
    // The typeid 0 finds the dictValue '00'. An unknown type and a missing one both give an empty
    // name.
    expect([{ typeid: 0 }, { typeid: 7 }, {}].map(categoryOf)).toEqual(['充值', '', ''])
  })

  it('tells a refused login, even by 401, and its access ends with the user\'s login', async () => {
    const account = { username: 'admin', password: 'secret' }
    const { logIn, isOpen } = usePanelAccess()
    answer('statistic/login', { code: 401, msg: '密码错误' })
    await expect(logIn(account)).rejects.toMatchObject({ code: 401 })
    await vi.runAllTimersAsync()
    expect([isOpen.value, phone.toasts, phone.storage.get('token')]).toEqual([false, ['密码错误'], 'shop'])

    answer('statistic/login', { code: 200 })
    await logIn(account)
    expect([isOpen.value, phone.storage.get('isLoginDataPanel')]).toEqual([true, 1])

    // The response is held until the user has logged out, so a login that succeeds too late must
    // not open the panel again.
    const release = holdBack('statistic/login', { code: 200 })
    const late = logIn(account)
    await useUserStore().outLogin()
    release()
    await late
    page.show()
    expect(isOpen.value).toBe(false)
  })
})

it('a read word opens its gate only when the server takes it, also with no figures at all', async () => {
  const { gate, figures } = useReadWord(getTokenStatistics)
  // No answer is registered for this path yet, so the first word meets a network failure, which
  // must not open the gate either.
  await gate.value.onWord('111111')
  // The word has to reach the URL as text: as a number it would lose its leading zero and be
  // refused. The null data then becomes an empty object.
  answer('token/statistics', ({ url }) => url.endsWith('readWord=012345') ? { code: 200, data: null } : { code: 500, msg: '密码错误' })
  await gate.value.onWord('111111')
  await vi.runAllTimersAsync()
  expect([gate.value.isOpen, phone.toasts]).toEqual([false, [expect.stringContaining('网络'), '密码错误']])
  await gate.value.onWord('012345')
  expect([gate.value.isOpen, figures.value]).toEqual([true, {}])
})

// Amounts may be numbers, texts or missing. In plain floating point 0.3 - 0.1 is
// 0.19999999999999998, yet '0.2' must come out, and 0 of 0 must read 0.0000% and not NaN.
it.each([
  [200, 50, '25.0000%', '150'],
  ['0.3', '0.1', '33.3333%', '0.2'],
  [0, 0, '0.0000%', '0'],
  [null, undefined, '0.0000%', '0'],
  [80, null, '0.0000%', '80'],
])('of %s queued and %s paid out, %s is out and %s is left', (lineupMoney, lineupOutMoney, 排队已出占比, 未出总金额) => {
  expect(queueFigures({ lineupMoney, lineupOutMoney }).amounts).toMatchObject({ 排队已出占比, 未出总金额 })
})

// An entry without a day keeps its place under an empty label, so the labels stay in step with the
// values beside them.
it('a day that the server did not name has no label, not today\'s', () => {
  const { participants, dailyOrders, orderRows } = queueFigures({
    dayList: [{ payTime: '2025-06-02 08:00:00', id: 4 }, { id: 2 }],
    beerOrderList: [{ day: '', id: 1 }],
    beerOrderListAll: [{ id: 9 }],
  })
  expect([participants.categories, dailyOrders.categories, orderRows]).toEqual([['2025-06-02', ''], [''], [['', 9]]])
})

// Passing '1234.500' through a number would drop its zeros. Times are cut to the minute, not
// rounded: 09:05:59 becomes 09:05.
it('the report writes figures as they came, 0 for missing ones, and nothing for a missing price', () => {
  const priceList = [{ createTime: '2025-06-01 09:05:59' }, { createTime: '2025-06-02 00:00:00', tokenPrice: '1.2000' }]
  const tables = reportTables({ oneMoney: '1234.500', payMoneyAll: null, priceList })
  expect(tables.数据概览[0].rows[0]).toEqual(['营业额', '1234.500', '0'])
  expect(tables.权益统计.at(-1)!.rows).toEqual([['2025-06-01 09:05', undefined], ['2025-06-02 00:00', '1.2000']])
})
