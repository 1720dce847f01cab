/*
 * Chooses a canned answer to a shopper's message. A picture gets a fixed answer before any text is
 * looked at; text gets the answer of the first pattern it matches, or a general one.
 */
import type { Content } from './conversations'

/**
 * Order matters: "你好，几天到" matches the delivery pattern before it could reach the greeting.
 */
const answers: [asked: RegExp, answer: string][] = [
  [/"type":"1"/, '这款现在有货，今天下单今天发。想了解哪方面呢？'],
  [/"type":"2"/, '看到这笔订单了，请问遇到了什么问题？'],
  [/发货|快递|物流|几天/, '16 点前付款的订单当天发出，一般 2 到 3 天送达。'],
  [/退|换/, '签收后七天内可以在订单里申请售后，我们会尽快处理。'],
  [/优惠|便宜|券|价/, '店铺首页可以领券，下单时会自动抵扣哦。'],
  [/发票/, '可以开电子发票，下单时在备注里写上抬头就好。'],
  [/谢/, '不客气，祝您购物愉快！'],
  [/你好|您好|在吗|hello/i, '您好，很高兴为您服务，请问有什么可以帮您？'],
]

/** What a store's clerk says to a message. */
export function replyTo({ ic, c = '' }: Content) {
  return ic ? '图片收到了，我马上帮您看看。' : answers.find(([asked]) => asked.test(c))?.[1] ?? '收到，我帮您确认一下，请稍等。'
}
