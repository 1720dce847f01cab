import type { ChatMessage, OutgoingMessage } from '@/common/api/chat'
import { expect, it } from 'vitest'
import { withCodes } from '@/common/utils/code'
import { arrivedUnseen, stillMissing } from '@/common/utils/IM/arrivals'
import { goodsCardText, orderCardText, readCard } from '@/pages/public/msg/cards'
import { mergeHistory, withOutgoing } from '@/pages/public/msg/history'
import { formatSessionTime } from '@/pages/public/msg/session-time'
import { cutDraft } from '@/pages/public/msg/texts'

it.each([
  ['2025-03-01 00:05:00', '00:05'],
  [new Date(2025, 2, 1, 9, 30).getTime() / 1000, '09:30'],
  [String(new Date(2025, 1, 28, 23, 50).getTime()), '昨天 23:50'],
  ['2025-02-27 23:50:00', '02-27 23:50'],
  ['2025-03-02 00:01:00', '03-02 00:01'], // the phone's clock is slow
  ['2024-03-01 08:00:00', '2024-03-01 08:00'],
  [null, ''],
  ['soon', ''],
])('labels %s as %s', (time, label) => {
  expect(formatSessionTime(time, '昨天', new Date(2025, 2, 1, 23, 59))).toBe(label)
})

it.each([
  ['a<br>b<br/>c&nbsp;<b>d</b>', 'a\nbc  d', ''],
  ['价格<100 还是 >200 的有货吗? a<b', '价格<100 还是 >200 的有货吗? a<b', ''],
  [`${'字'.repeat(2000)}尾`, '字'.repeat(2000), '尾'],
  [`${'字'.repeat(1999)}😀`, '字'.repeat(1999), '😀'],
  [`${'字'.repeat(1998)}😀`, `${'字'.repeat(1998)}😀`, ''],
])('cuts draft %#', (draft, message, rest) => {
  expect(cutDraft(draft)).toEqual({ message, rest })
})

it('merges a history by time, each message once, and keeps those on screen as they are', () => {
  const message = (mid: number | string, t: number) => withCodes<ChatMessage>({ mid, t, uid: 1, touid: 2, ct: 1 })
  const shown = [message(1, 1700000000), message(4, 1700000005), message(5, 1700000009000)]
  const merged = mergeHistory(shown, [message(2, 1700000002000), message(3, 1700000005), message('4', 1700000005)])
  expect(merged.map(({ mid }) => mid)).toEqual([1, 2, 3, 4, 5])
  expect(merged[3]).toBe(shown[1])
})

const own = (mid: number, c?: string, ct = 1) => withCodes<ChatMessage>({ mid, t: mid, uid: 7, touid: 801, ct, c })
const fromStore = (mid: number, c: string) => withCodes<ChatMessage>({ mid, t: mid, uid: 801, touid: 7, ct: 1, c })
const said = (c: string, after?: string, state: OutgoingMessage['state'] = 'sent', touid = '801'): OutgoingMessage =>
  ({ mid: `said ${c}`, chatlinkid: touid, touid, after, ct: 1, c, state })

/** The steps are what the server sends: one message that is new, or a history. */
it.each<[string, OutgoingMessage[], ChatMessage[][], string[]]>([
  ['the second of two is lost', [said('a', '1'), said('b', '1')], [[own(2, 'a')], [own(1, 'b'), own(2, 'a')]], ['b', 'a', '(b)']],
  ['the first of two is refused', [said('a', '1'), said('b', '1')], [[own(2, 'b')], [own(1, 'a'), own(2, 'b')]], ['a', '(a)', 'b']],
  ['one is refused between two that come in other words', ['a', 'b', 'c', 'd'].map(c => said(c, '')), [[own(1, '*')], [own(2, 'c')], [own(3, '**')], [own(1, '*'), own(2, 'c'), own(3, '**')]], ['*', '(b)', 'c', '**']],
  ['both come in other words', [said('a', '1', 'lost'), said('b', '1', 'lost')], [[own(1, 'x'), own(2, '*'), fromStore(3, 'y'), own(4, '**')]], ['x', '*', 'y', '**']],
  ['a picture comes in between', [said('a', '', 'lost')], [[own(1, undefined, 6)]], ['(a)', undefined!]],
  ['it is said again after it has failed', [said('a', '1', 'failed'), said('a', '1')], [[own(2, 'a')], [own(1, 'x'), own(2, 'a')]], ['x', 'a', '(a)']],
  ['the user writes on another device', [said('a', '1', 'failed')], [[own(2, 'b')], [own(1, 'x'), own(2, 'b')]], ['x', '(a)', 'b']],
  ['the history is older than they are', [said('a', '3', 'lost'), said('b', '3')], [[own(1, 'x'), own(2, 'b')]], ['(a)', '(b)', 'x', 'b']],
  ['another conversation goes on', [said('a', '1'), said('a', '1', 'sent', '802')], [[own(2, 'a')], [own(1, 'x'), own(2, 'a')]], ['x', '(a)', 'a']],
])('finds the user\'s texts among the server\'s messages when %s', (_, texts, steps, shown) => {
  const taken = new Set<string>()
  const left = steps.reduce((missing, messages) => stillMissing(missing, messages, taken, messages.length > 1), texts)
  expect(withOutgoing(steps[steps.length - 1], left, '7').map(({ message, text }) => text ? `(${text.c})` : message.c)).toEqual(shown)
})

it('a history that no longer reaches back to the lost texts tells by its last words which have arrived', () => {
  const texts = [said('a', '1', 'failed'), said('b', '1', 'lost')]
  expect(arrivedUnseen(texts, [own(51, 'x'), own(52, 'b')], new Set())).toEqual([texts[1]])
})

it('writes cards as the store reads them, and reads them back', () => {
  expect(goodsCardText('￥', { id: 5, name: '茶', coverImg: '/a.png', price: 9.9 })).toBe('{"pId":5,"price":"￥9.9","productImage":"/a.png","productName":"茶","type":"1"}')
  const order = orderCardText('￥', { id: '8', createTime: 'T', commodityUrl: '/a.png', commodityName: '茶', commoditySpecName: '罐', commodityCount: 2, deputyMoney: 10, deputyMoneyPay: 18 })
  expect(order).toBe('{"createTime":"T","deputys":[{"commodityCount":2,"commodityName":"茶","commoditySpecName":"罐","commodityUrl":"/a.png","deputyMoneyPay":10}],"orderId":"8","orderMoneyPay":"￥18","type":"2"}')
  expect(readCard(order, '$')).toEqual({ kind: 'order', id: '8', picture: '/a.png', name: '茶', amount: '￥18', count: '2', createTime: 'T' })
  expect(readCard('{"type":"2","orderMoneyPay":"￥1","deputys":[{"img":"/b.png","commodityUrl":"/a.png","orderMoneyPay":7}]}', '$')).toMatchObject({ picture: '/b.png', amount: '$7' })
  expect(readCard('{"type":"2","deputys":null}', '$')).toMatchObject({ id: '', amount: '' })
  for (const broken of [undefined, '{"type":"1"', 'null', '7', '{"type":1}', '{"type":"3"}'])
    expect(readCard(broken, '$')).toBeUndefined()
})
