import type { GatewayForm } from './card-gateway'
import type { PayResponse } from '@/common/api/pay'
import { $t } from '@/common/messages'
import { settings } from '@/common/settings'
import { isCode } from '@/common/utils/code'
import { parseJson } from '@/common/utils/json'
import { readGatewayForm } from './card-gateway'

/** A payment that the server has accepted. */
export interface AcceptedPayment {
  /** `type` of the pay mode, or of the channel that collects the money in its place. */
  payType: string
  answer: PayResponse
  payMoney: number | string
}

/** What the app does about an accepted payment. `then` is what follows when the user has been sent outside. */
export type PayStep
  /** Nothing is left to pay. */
  = | { kind: 'settled' }
    /** Handed over in person. */
    | { kind: 'cash' }
    | { kind: 'declined', message: string }
    | { kind: 'transfer', code: string }
    | { kind: 'sheet', payType: 'WX' | 'ZFB' }
    | { kind: 'cashier' }
    | { kind: 'bankCode' }
    /** The card gateway wants a billing address first. */
    | { kind: 'billing', gateway: GatewayForm }
    | { kind: 'page', url?: string, then: 'ask' | 'orders' | 'back' }
    | { kind: 'miniProgram', appId: string, path: string, then: 'ask' | 'back' }
    /** The user has to switch to the other app by hand. */
    | { kind: 'outside' }
    /** A payment that this app has no way to make. */
    | { kind: 'impossible' }

interface FastPayload { code: string, message: string, data?: { jsApi?: string, qrData?: string } }
interface MiniProgramPayload { payType: string, originalId: string, data: { payData: string } }
interface CombinedPayload {
  appId?: string
  paySign?: string
  package?: string
  ra_Code?: string | number
  rb_CodeMsg?: string
  r6_FrpCode?: string
  rc_Result?: unknown
}

/** Reads the response to a create or pay request. A new channel is a case here, and a step in `useChannel`. */
export function nextStep({ payType, answer, payMoney }: AcceptedPayment): PayStep {
  const { data, state, paycode = '' } = answer
  if (payType === 'SYS' || isCode(state, 1))
    return { kind: 'settled' }
  switch (payType) {
    case 'WX':
    case 'ZFB': return { kind: 'sheet', payType }
    case 'CASH': return { kind: 'cash' }
    case 'OFFLINE': return { kind: 'transfer', code: paycode }
    case 'STRIPE': return { kind: 'page', url: data, then: 'ask' }
    case 'YABAND': return { kind: 'page', url: parseJson<{ url: string }>(data)?.url, then: 'ask' }
    case 'QK':
    case 'SAND': return { kind: 'cashier' }
    case 'CYBERSOURCE': return billingStep(data)
    case 'SHOUXIN': return { kind: 'outside' }
    case 'HJJH': return combinedStep(answer)
    case 'FAST': return fastStep(answer)
    case 'JINQIANBA': return miniProgramStep(data, payMoney)
    default: return { kind: 'impossible' }
  }
}

const unreadable = (): PayStep => ({ kind: 'declined', message: $t('payment.unreadable') })

function billingStep(data: unknown): PayStep {
  const gateway = readGatewayForm(data)
  return gateway ? { kind: 'billing', gateway } : unreadable()
}

function combinedStep({ data, msg }: PayResponse): PayStep {
  const payload = parseJson<CombinedPayload>(data) ?? {}
  if (payload.appId && payload.paySign && payload.package)
    return { kind: 'impossible' } // only WeChat's own web pages can
  if (String(payload.ra_Code) !== '100')
    return { kind: 'declined', message: msg || payload.rb_CodeMsg || '' }
  switch (payload.r6_FrpCode) {
    case 'ALIPAY_H5': return { kind: 'page', url: /https?:\/\/[^\s'">]+/i.exec(String(payload.rc_Result))?.[0], then: 'orders' }
    case 'WEIXIN_H5_PLUS': return { kind: 'page', url: parseJson<{ openlink?: string }>(payload.rc_Result)?.openlink, then: 'orders' }
    default: return { kind: 'impossible' }
  }
}

function fastStep({ data, subPayType }: PayResponse): PayStep {
  const payload = parseJson<FastPayload>(data)
  if (!payload)
    return unreadable()
  if (payload.code !== '0000')
    return { kind: 'declined', message: payload.message }
  switch (subPayType) {
    case 'KJ_TRANS_APPLY': return { kind: 'bankCode' }
    case 'WX_LITE_JUMP': {
      const jump = parseJson<{ path: string, query: string }>(payload.data?.jsApi)
      return jump
        ? { kind: 'miniProgram', appId: settings.quickPayMiniProgram, path: `${jump.path}?${jump.query}`, then: 'back' }
        : unreadable()
    }
    default: return { kind: 'page', url: payload.data?.qrData, then: 'back' }
  }
}

function miniProgramStep(data: unknown, payMoney: number | string): PayStep {
  const payload = parseJson<MiniProgramPayload>(data)
  if (!payload?.data)
    return unreadable()
  const { payType, originalId, data: { payData } } = payload
  if (['CASHIER_ALIH5', 'CASHIER_ALIAPP', 'CASHIER_WXH5'].includes(payType))
    return { kind: 'page', url: payData, then: 'ask' }
  const path = `pages/hub/lite?q=${encodeURIComponent(payData)}&amount=${payMoney}`
  return { kind: 'miniProgram', appId: originalId, path, then: 'ask' }
}
