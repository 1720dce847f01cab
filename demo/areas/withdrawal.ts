/*
 * Binds bank cards and records withdrawals from the yue account. Binding takes three requests in
 * order: one opens a signing request, the next confirms its code and gives a linkId, and the last
 * adds the card, needing that linkId only while the provider is on. A withdrawal passes its
 * checks, moves the money and is then listed. Its progress is worked out from its age at each
 * reading, so no timer is needed.
 */
import type { BankCard, CashMode, CashRecord, WithdrawSettings } from '../../src/common/api/withdrawal'
import type { Plain } from '../../src/common/utils/code'
import type { Service } from '../decoration/services'
import type { Dictionaries } from '../dictionaries'
import type { DemoRequest, Routes } from '../routes'
import type { World } from '../world'
import { randomUUID } from 'node:crypto'
import { checkIdentity, identityOf, providerOf } from '../account/identity'
import { checkPayPassword } from '../account/shopper'
import { amountAsked, moveMoney } from '../account/wallet'
import { dateTime, dayMs } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { picture } from '../pictures'
import { paged, Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { checkCode } from './auth'

const banks = ([['青禾银行', 'mint'], ['海川商业银行', 'sky'], ['丹桂农商银行', 'cream'], ['紫云银行', 'lilac']] as const)
  .map(([bankname, ground], index) => ({ id: index + 1, bankname, logo: picture('bank', ground, 120, 120) }))

/**
 * The card's own id follows the spread, as the bank brings an id too. The number stays text
 * because its 19 digits exceed what a number holds exactly.
 */
const cardsOf = defineState<BankCard[]>(world => isNewcomer(world) ? [] : [{ ...banks[0], id: 1, bankcode: '6222000000000001234' }])

/** Signing requests at the provider. A confirmed one has a `linkId`. */
const signingsOf = defineState(() => [] as { requestNo: string, authSn: string, bankcode: string, phone: string, linkId?: string }[])

function cardAsked(world: World, id: unknown) {
  const card = cardsOf(world).find(card => card.id === Number(id))
  if (!card)
    throw new Refusal('银行卡不存在')
  return card
}

/**
 * Looks at the form of the details and at cards already bound. It runs when signing starts and
 * again when binding, so a card bound in between is refused at the second step.
 */
function checkHolder(world: World, { realname, idcard, bankcode, phone }: DemoRequest['data']) {
  if (!realname || !/^\d{17}[\dX]$/i.test(idcard))
    throw new Refusal('持卡人信息不正确')
  if (!/^\d{14,19}$/.test(bankcode))
    throw new Refusal('银行卡号不正确')
  if (!/^1\d{10}$/.test(phone))
    throw new Refusal('手机号格式不正确')
  if (cardsOf(world).some(card => card.bankcode === bankcode))
    throw new Refusal('该银行卡已绑定')
}

const settings = { isopen: 0, scale: 0.006, scaleModel: 1, minval: 10, maxval: 5000 } satisfies Plain<WithdrawSettings>
const modes = [
  { remark: 'bank', configKey: 'cash.mode.yhk', configName: '银行卡' },
  { remark: 'wechat', configKey: 'cash.mode.wx', configName: '微信' },
  { remark: 'alipay', configKey: 'cash.mode.zfb', configName: '支付宝' },
] satisfies CashMode[]

/** The newest first. One without a `status` moves on by itself. */
const withdrawalsOf = defineState((world): { remark: string, cashmoney: number, time: number, status?: number }[] => isNewcomer(world)
  ? []
  : [
      { remark: '提现到银行卡（尾号1234）', cashmoney: 200, time: Date.now() - (15 + 1 / 37) * dayMs },
      { remark: '提现到支付宝', cashmoney: 200, time: Date.now() - 16.3 * dayMs, status: 2 },
    ])

/**
 * Gives 0 for the first 30 seconds, 1 until a minute has passed, then 3. A rejection, 2, comes
 * only from a stored status.
 */
const statusAfter = (ageMs: number) => ageMs < 30_000 ? 0 : ageMs < 60_000 ? 1 : 3

/** Bank cards, and money on its way out of the shop. */
export const routes: Routes = {
  'GET customer/api/bank': ({ world }) => ({ data: { rows: cardsOf(world), total: cardsOf(world).length } }),
  'DELETE customer/api/bank/:id': ({ world, params }) => {
    // An unknown id throws in cardAsked before splice runs. Otherwise indexOf could give -1, and
    // splice would remove the last card.
    cardsOf(world).splice(cardsOf(world).indexOf(cardAsked(world, params.id)), 1)
    return {}
  },
  'GET system/api/basics/bankTypeList': () => ({ data: banks }),
  'POST customer/api/bank/sendJinqianba': ({ world, data }) => {
    checkIdentity(world)
    checkHolder(world, data)
    if (data.realname !== identityOf(world).realName)
      throw new Refusal(`持卡人须为实名认证人（${identityOf(world).realName}）`)
    // Both numbers are needed to find the request again. Card and phone are stored with them so
    // that the binding can be compared with what was signed.
    const numbers = { requestNo: randomUUID(), authSn: randomUUID() }
    signingsOf(world).push({ ...numbers, bankcode: data.bankcode, phone: data.phone })
    return { data: JSON.stringify({ ...numbers, subRespDesc: '验证码已发送' }) }
  },
  'POST customer/api/bank/bindSms': ({ world, data }) => {
    const signing = signingsOf(world).find(({ requestNo, authSn }) => requestNo === data.requestNo && authSn === data.authSn)
    if (!signing)
      throw new Refusal('签约申请不存在')
    // Sending again replaces authSn, so the next request must use the new one; the old one no
    // longer finds the signing.
    if (data.sendType === '2')
      return { data: { authSn: signing.authSn = randomUUID(), subRespDesc: '验证码已重新发送' } }
    checkCode(data.bindSms)
    // The linkId is made on the first confirmation and kept, so confirming twice gives the same
    // one.
    return { data: { linkId: signing.linkId ??= randomUUID() } }
  },
  'POST customer/api/bank/bindBank': ({ world, data }) => {
    checkHolder(world, data)
    const bank = banks.find(({ id }) => id === Number(data.typeid))
    if (!bank || !['DE', 'CR'].includes(data.cardType))
      throw new Refusal('开户行或卡类型不正确')
    // The linkId must exist before it is compared. Otherwise an unconfirmed signing would match a
    // request that leaves it out, as both would be undefined.
    const isSigned = signingsOf(world).some(({ linkId, bankcode, phone }) =>
      linkId && linkId === data.linkId && bankcode === data.bankcode && phone === data.phone)
    if (providerOf(world).isOn && !isSigned)
      throw new Refusal('银行卡尚未签约')
    // The bank's id is replaced by the time of binding, so two cards of one bank can be told
    // apart.
    cardsOf(world).push({ ...bank, id: Date.now(), bankcode: data.bankcode })
    return { msg: '绑定成功' }
  },

  'GET customer/api/cash/setting': () => ({ data: settings }),
  'GET system/cash/setting/config': () => ({ data: modes }),
  'POST customer/api/cash': ({ world, data }) => {
    checkIdentity(world)
    checkPayPassword(world, data.payword)
    const cashmoney = amountAsked(data.cashmoney)
    // Both limits are included: 10 and 5000 pass.
    if (cashmoney < settings.minval || cashmoney > settings.maxval)
      throw new Refusal('提现金额超出限额')
    if (data.strategy !== 'yue')
      throw new Refusal('该账户不支持提现')
    const mode = modes.find(({ remark }) => remark === data.payType)
    if (!mode || (mode.remark !== 'bank' && !data.bankcode))
      throw new Refusal('提现方式不正确')
    // For a bank card this also looks up the card, so an unknown one is refused before the money
    // moves. A number ending in 1234 shows just those four digits.
    const remark = `提现到${mode.configName}${mode.remark === 'bank' ? `（尾号${cardAsked(world, data.bankid).bankcode.slice(-4)}）` : ''}`
    moveMoney(world, { strategy: 'yue', amount: -cashmoney, type: 'withdrawal', remark })
    // Added in front without a status, so statusAfter applies. The records route counts ids down
    // from the length, which keeps the older ids: rows 2 and 1 become 3, 2 and 1.
    withdrawalsOf(world).unshift({ remark, cashmoney, time: Date.now() })
    return {}
  },
  'GET customer/api/cash/records': ({ world, data }) => paged(withdrawalsOf(world).map(({ time, status, ...withdrawal }, index, { length }) =>
    ({
      ...withdrawal,
      id: length - index,
      createTime: dateTime(time),
      status: status ?? statusAfter(Date.now() - time),
    } satisfies Plain<CashRecord>)), data),
}

/**
 * The values must match those from statusAfter and the stored statuses.
 */
export const dictionaries: Dictionaries = {
  h_cash_status: [
    { value: 0, zh_CN: '待审核', zh_HK: '待審核', en_US: 'In review' },
    { value: 1, zh_CN: '打款中', en_US: 'On its way' },
    { value: 2, zh_CN: '已驳回', zh_HK: '已駁回', en_US: 'Rejected' },
    { value: 3, zh_CN: '已到账', zh_HK: '已到賬', en_US: 'Arrived' },
  ],
}

export const services: Service[] = [{ group: 'wallet', text: '银行卡', icon: 'bank-card-line', link: toPage('/pages/user/bankCard/index') }]
