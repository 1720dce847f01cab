import type { ChatMessage } from '@/common/api/chat'
import { expect, it } from 'vitest'
import { withCodes } from '@/common/utils/code'
import { goodsCardText, orderCardText, readCard } from '@/pages/public/msg/cards'
import { mergeHistory } from '@/pages/public/msg/history'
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
