/*
 * Pays the same order in each way that the phone offers and checks what the user sees afterwards.
 * `order` goes through the checkout up to the tap on pay; `payments` and `wechat` play the apps on
 * the other side and keep what they were asked; `approve` moves the money at the provider. The
 * last tests then let the payment app misbehave after the money has moved, and expect the shop to
 * know of it all the same.
 */
import type { PhoneOptions } from './phone'
import { describe, expect, inject } from 'vitest'
import { untilStill } from '../screen'
import { native } from './native'
import { test } from './phone'
import { approve } from './provider'
import { isIPhone } from './system'

type Phone = Awaited<ReturnType<(options?: PhoneOptions) => Promise<any>>>

const checkout = '/pages/systemPay/goods/previewOrder?type=1&skuId=100101&qty=1&receivingType=2'

/** Orders something, to be paid with this mode. */
async function order(phone: Phone, mode: string) {
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '${checkout}' })`)
  const page = await phone.screen('pages/systemPay/goods/previewOrder')
  await page.locator('[data-test=submit]').getByText('去支付').waitFor()
  await page.bringToFront() // the runtime has opened a view in advance, and the browser draws only the newest at full speed
  await page.getByText('更多支付方式').click()
  await page.getByText('收起').waitFor()
  await untilStill(page) // while the fold opens, a tap can begin on one row and end on another
  await page.locator(`[data-test=pay-${mode}]`).click()
  // The tick shows that the choice has been taken; submitting before it could pay in another mode.
  await page.locator(`[data-test=pay-${mode}] .i-mingcute-check-circle-fill`).waitFor()
  await page.locator('[data-test=submit]').click()
  return page
}

const succeeds = async (phone: Phone) => (await phone.screen('pages/order/success')).getByText('恭喜您支付成功').waitFor()

/** The phone's payment apps. `pay` stands for what their user does there. */
function payments(pay: (order: any, done: () => void, failed: (error: object) => void) => void) {
  const asked: { app: string, order: any }[] = []
  const payment = native({
    getChannels: (done: (channels: object[]) => void) => done([{ id: 'alipay' }, { id: 'wxpay' }]),
    request({ id }: { id: string }, order: any, done: () => void, failed: (error: object) => void) {
      // Noted before `pay` runs, so a test that finds an entry in `asked` knows that the payment
      // app has been called.
      asked.push({ app: id, order })
      pay(order, done, failed)
    },
  })
  return { asked, payment }
}

/** WeChat as the phone's sharing services know it. */
function wechat() {
  const launched: { id: string, path: string, type: number }[] = []
  const share = native({ getServices: (done: (services: object[]) => void) => done([{ id: 'weixin', launchMiniProgram: (program: any) => launched.push(program) }]) })
  return { launched, share }
}

describe('a phone', () => {
  test('pays in WeChat', async ({ start }) => {
    let phone: Phone
    // `phone` is assigned only below, but this runs when the app asks for a payment, long after
    // that. Success is reported once the provider has approved.
    const { asked, payment } = payments((order, done) => void approve(phone, order).then(done))
    phone = await start({ loggedIn: true, plus: { payment } })
    await order(phone, 'WX')
    await succeeds(phone)
    expect(asked).toEqual([{
      app: 'wxpay',
      order: { appid: 'wxdemo', noncestr: 'demo', package: 'Sign=WXPay', partnerid: '1900000109', prepayid: expect.stringMatching(/^PAY/), timestamp: expect.any(Number), sign: 'DEMO' },
    }])
  })

  test('says that a payment in Alipay was given up, and keeps the order', async ({ start }) => {
    const { asked, payment } = payments((_, __, failed) => failed({ code: -100, message: '[payment支付宝:62001]用户中途取消操作' }))
    const phone = await start({ loggedIn: true, plus: { payment } })
    await order(phone, 'ZFB')
    // The whole list is compared, so a second message beside this one would fail the test.
    await expect.poll(() => phone.toasts).toEqual(['您已取消付款'])
    expect(asked).toEqual([{ app: 'alipay', order: expect.stringContaining('total_amount=28.41') }])
  })

  test('pays with the provider\'s cashier, which may send it on to a mini program', async ({ start }) => {
    const { launched, share } = wechat()
    let phone: Phone
    let given: unknown
    // Plays the cashier: it keeps the order, has it approved, and answers with a code and a token.
    // Both return in the path of the mini program that is expected to be launched below.
    function pay(order: object, done: (result: string) => void) {
      given = order
      approve(phone, order).then(() => done(JSON.stringify({ funcCode: '01010005', tokenId: 'T1' })))
    }
    // The cashier is a different native module on each system, with its own name and method, but
    // both take the same arguments.
    const modules = isIPhone ? { 'QKPTLib-QKPLibModule': native({ sandQKPCashierPayMethod: pay }) } : { SandPayTypeModule: native({ cashierPay: pay }) }
    phone = await start({ loggedIn: true, plus: { share }, modules })
    await order(phone, 'SAND')
    expect(await phone.answer('确认')).toBe('是否支付成功？')
    await succeeds(phone)
    expect(given).toMatchObject({ order_amt: '28.41' })
    expect(launched).toEqual([{ id: 'wxdemocashier', path: 'pages/zf/index?token_id=T1&funcCode=01010005', type: 0 }])
  })

  test('opens a provider\'s page, and asks how it went when its user is back', async ({ start }) => {
    const phone = await start({ loggedIn: true })
    await order(phone, 'STRIPE')
    await expect.poll(() => phone.openedAddresses).toHaveLength(1)
    // Approved while the user is away, so that the shop finds the order paid when the question is
    // answered.
    await approve(phone, phone.openedAddresses[0])
    phone.visitAnotherApp()
    expect(await phone.answer('确认')).toBe('是否支付成功？')
    await succeeds(phone)
  })

  test('without WeChat cannot pay by mini program, and says so', async ({ start }) => {
    // An empty list of services is how the app sees a phone without WeChat.
    const share = native({ getServices: (done: (services: object[]) => void) => done([]) })
    const phone = await start({ loggedIn: true, plus: { share } })
    await order(phone, 'JINQIANBA')
    await expect.poll(() => phone.toasts).toContain('未安装微信,无法打开对应小程序')
  })

  /** What payment apps do to the one that has called them. Each time the money has moved. */
  const misdeeds: Record<string, (phone: Phone, fail: (error: object) => void) => Promise<unknown>> = {
    'says nothing when its user comes back by the app switcher': async (phone) => {
      phone.visitAnotherApp()
      await succeeds(phone)
    },
    'says "cancelled"': async (phone, fail) => {
      // The app reports a cancellation although the order is paid, and the success page has to
      // come regardless.
      fail({ code: -100, message: '[payment微信:-2]User canceled' })
      await succeeds(phone)
    },
    'has the system kill this one': async (phone) => {
      // The restart loses everything that the running app knew, including the callbacks of the
      // payment. The new start has to find out about the order by itself.
      await phone.restart()
      await phone.screen('pages/tabbar/index')
      expect(await phone.answer('查看订单')).toBe('您上次的付款已成功')
    },
  }

  test.for(Object.entries(misdeeds))('knows of a payment whose app %s', async ([, misbehave], { start }) => {
    // Does nothing until the app requests its payment; then it becomes that request's own
    // callback. The wait for `asked` makes sure of this before `fail` is passed on.
    let fail = (_: object) => {}
    const { asked, payment } = payments((_, __, failed) => fail = failed)
    const phone = await start({ loggedIn: true, plus: { payment } })
    await order(phone, 'WX')
    await expect.poll(() => asked).toHaveLength(1)
    await approve(phone, asked[0].order)
    const books = async () => (await fetch(`${inject('origin')}/order/api/demo/books`, { headers: { authorization: phone.storage.get('token')! } })).json()
    // Approval and the shop's knowledge of it are two steps. Misbehaving before the second would
    // test a payment that the shop cannot know of yet.
    await expect.poll(async () => (await books()).paid, { message: 'the provider has told the shop' }).toHaveLength(1)
    await misbehave(phone, fail)
  })
})
