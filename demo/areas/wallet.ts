/*
 * Lists account records and moves money out of an account, either to another member or into
 * another account of the same owner. Two tables decide what is possible: an account without an
 * entry in transferRules or convertRules cannot be used that way, and the switch route reports the
 * same. Both kinds of movement work out the fee with feeOf and the result with arrivalOf. Their
 * checks all run before moveMoney, so a refusal leaves the balances as they were.
 */
import type { AccountConvertRule, AccountTransferRule, convertAccount, getAccountSwitch, transferAccount } from '../../src/common/api/wallet'
import type { Service } from '../decoration/services'
import type { Known, ResponseOf } from '../records'
import type { Handler, Routes } from '../routes'
import { recipientAsked } from '../account/members'
import { recordsOf } from '../account/records'
import { checkPayPassword } from '../account/shopper'
import { accountOf, amountAsked, moveMoney } from '../account/wallet'
import { roundMoney } from '../catalogue/money'
import { hoursFromNow } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { paged, Refusal } from '../routes'

type FeeRule = Record<keyof AccountTransferRule, number>
/**
 * A rule with deductOpen 1 must also have a deductRatio and a deductStrategy, since the conversion
 * reads both without a fallback.
 */
type ConvertRule = FeeRule & Known<Omit<AccountConvertRule, 'name' | 'params' | keyof FeeRule>, { deductOpen: 0 | 1, deductRatio?: number }>

const free: FeeRule = { operationa: 1, scale: 0, scaleType: 1 }

/** The accounts that may be given away. */
const transferRules: Record<string, FeeRule | undefined> = {
  yue: { operationa: 1, scale: 0.5, scaleType: 1 },
  xiaofeiquan: { operationa: 1, scale: 1, scaleType: 2 },
  jiujiao: free,
  jiuquan2: free,
}

const convertRules: Record<string, ConvertRule[] | undefined> = {
  yue: [
    { id: 1, targetStrategy: 'xiaofeiquan', operationa: 1, scale: 5, scaleType: 1, deductOpen: 1, deductRatio: 50, deductStrategy: 'diyongquan' },
    { id: 2, targetStrategy: 'jiujiao', operationa: 1, scale: 2, scaleType: 2, deductOpen: 0 },
  ],
  jifen: [{ id: 3, targetStrategy: 'yue', ...free, operationa: 0.01, deductOpen: 0 }],
  diyongquan2: [{ id: 4, targetStrategy: 'diyongquan', ...free, deductOpen: 0 }],
}

/**
 * With scaleType 1 the scale is a percentage of the converted amount; otherwise it is a flat fee.
 * Transferring 200 from yue costs 200 × 1 × 0.5 / 100 = 1, while xiaofeiquan costs 1 for whatever
 * amount.
 */
function feeOf({ operationa, scale, scaleType }: FeeRule, money: number) {
  return scaleType === 1 ? money * operationa * scale / 100 : scale
}

/**
 * The amount is converted, the fee comes off and the part paid from elsewhere is added back.
 * Points at 0.01 turn 500 into 5. A result of zero is refused too: giving away 1 xiaofeiquan would
 * leave 1 - 1 = 0.
 */
function arrivalOf(rule: FeeRule, money: number, deducted = 0) {
  const arrival = roundMoney(money * rule.operationa - feeOf(rule, money) + deducted)
  if (arrival <= 0)
    throw new Refusal('金额不足以支付手续费')
  return arrival
}

function records(frozen: boolean): Handler {
  return ({ world, data }) => {
    const { strategy } = accountOf(world, data.strategy)
    // A filter that is not given lets each record pass. Given ones are turned into numbers first,
    // as they may arrive as text.
    const matches = (asked: unknown, value: number) => asked === undefined || Number(asked) === value
    // The end is compared only over its own length, so an end of 2026-03-05 still includes a
    // record from 18:00 that day. The start needs no such cut, because a longer text with the same
    // beginning sorts after it.
    const found = recordsOf(world, strategy, { frozen }).filter(({ isout, typeid, createTime }) =>
      matches(data.isout, isout) && matches(data.typeid, typeid)
      && createTime >= (data.beginTime ?? '') && (!data.endTime || createTime.slice(0, data.endTime.length) <= data.endTime))
    // A pension record tells its own amount where the others tell the balance
    return paged(strategy === 'jileijin' ? found.map(record => ({ ...record, last: record.cost })) : found, data)
  }
}

/** Records of the accounts, and the ways from one account to another. */
export const routes: Routes = {
  'GET customer/api/account/records': records(false),
  'GET customer/api/account/frozen/records': records(true),
  'GET customer/api/account/switch': ({ data }) => ({
    turn: !!transferRules[data.strategy],
    convert: !!convertRules[data.strategy],
  } satisfies ResponseOf<typeof getAccountSwitch>),

  'GET customer/api/account/transfer/rule': ({ data }) => ({ rule: transferRules[data.strategy] ?? null }),
  'POST customer/api/account/transfer': ({ world, data }) => {
    checkPayPassword(world, data.payword)
    const { strategy } = accountOf(world, data.strategy)
    const rule = transferRules[strategy]
    if (!rule)
      throw new Refusal('该账户不支持转赠')
    const { nickname, maskedPhone } = recipientAsked(world, data.userName)
    const money = amountAsked(data.money)
    const arrivalMoney = arrivalOf(rule, money)
    // The sender pays the full amount, fee included. The reduced sum appears only in the answer.
    moveMoney(world, { strategy, amount: -money, type: 'transfer', remark: `${strategy === 'yue' ? '转账' : '赠送'}给 ${maskedPhone}` })
    return { arrivalUser: `${nickname}（${maskedPhone}）`, arrivalMoney, arrivalTime: hoursFromNow(0) } satisfies ResponseOf<typeof transferAccount>
  },

  'GET customer/api/account/convert/rule/:strategy': ({ world, params }) => ({
    rule: convertRules[params.strategy]?.map(rule => ({
      ...rule,
      name: accountOf(world, rule.targetStrategy).name,
      params: rule.deductOpen ? { deductMoney: accountOf(world, rule.deductStrategy).money } satisfies AccountConvertRule['params'] : {},
    })),
  }),
  'GET customer/api/account/do/convert': ({ world, data }) => {
    checkPayPassword(world, data.payword)
    const source = accountOf(world, data.strategy)
    const rule = convertRules[source.strategy]?.find(({ targetStrategy }) => targetStrategy === data.target)
    if (!rule)
      throw new Refusal('不支持转换到该账户')
    const target = accountOf(world, rule.targetStrategy)
    const money = amountAsked(data.money)
    // The deduction needs both a rule that allows it and the user's choice, sent as the text '1'.
    const payer = rule.deductOpen && data.deduct === '1' ? accountOf(world, rule.deductStrategy) : undefined
    // The payer covers its share of the fee, but no more than it holds. For 100 from yue to
    // xiaofeiquan the fee is 5 and half of it, 2.5, may be deducted, so 97.5 arrive; with only 1
    // in diyongquan, 96 arrive.
    const deducted = payer ? roundMoney(Math.min(feeOf(rule, money) * rule.deductRatio! / 100, payer.money)) : 0
    const arrivalMoney = arrivalOf(rule, money, deducted)
    // The source gives the full amount, the target gets what is left, and the payer's entry is
    // added only when there is one. Its amount must equal the sum counted in arrivalMoney, or the
    // books would not balance.
    moveMoney(
      world,
      { strategy: source.strategy, amount: -money, type: 'conversion', remark: `转换为${target.name}` },
      { strategy: target.strategy, amount: arrivalMoney, type: 'conversion', remark: `${source.name}转入` },
      ...payer ? [{ strategy: payer.strategy, amount: -deducted, type: 'fee', remark: '抵扣转换手续费' } as const] : [],
    )
    return { msg: '转换成功', arrivalStrategy: target.name, arrivalMoney, arrivalTime: hoursFromNow(0) } satisfies ResponseOf<typeof convertAccount>
  },
}

export const services: Service[] = [
  { group: 'wallet', text: '我的钱包', icon: 'wallet-3-line', link: toPage('/pages/user/wallet/index') },
]
