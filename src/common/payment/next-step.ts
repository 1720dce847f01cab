import type { GatewayForm } from './card-gateway'
import type { SystemPayOptions } from './types'
import { settings } from '@/common/settings'
import { isCode } from '@/common/utils/code'
import { parseJson } from '@/common/utils/json'
import { readGatewayForm } from './card-gateway'

/** What the app does about an accepted payment. `then` is what follows when the shopper has been sent outside. */
export type PayStep
  /** Nothing is left to pay. */
  = | { kind: 'settled' }
    | { kind: 'refused', message: string }
    | { kind: 'transfer', code: string }
    | { kind: 'sheet' }
    | { kind: 'cashier' }
    | { kind: 'sms' }
    /** The card gateway wants a billing address first. */
    | { kind: 'billing', gateway: GatewayForm }
    | { kind: 'page', url?: string, then: 'ask' | 'orders' | 'back' }
    | { kind: 'miniProgram', appId: string, path: string, then: 'ask' | 'back' }
    /** The shopper has to switch to the other app by hand. */
    | { kind: 'outside' }
    | { kind: 'nothing' }
    /** A payment that only WeChat's own web pages can make. */
    | { kind: 'impossible' }
    | { kind: 'unreadable' }

interface FastPayload { code: string, message: string, data?: { jsApi?: string, qrData?: string } }
interface MiniProgramPayload { payType: string, originalId: string, data: { payData: string } }
interface CombinedPayload { appId?: string, paySign?: string, package?: string, ra_Code?: string | number, rb_CodeMsg?: string, r6_FrpCode?: string, rc_Result?: unknown }

export const fieldOf = (response: object, name: string) => String((response as Record<string, unknown>)[name] ?? '')

export const payParamsOf = ({ payParams, resolveData }: SystemPayOptions) => payParams ?? resolveData.data

/** Reads the response to a create or pay request. */
export function nextStep(options: SystemPayOptions): PayStep {
  const { payType, resolveData, offlinePayCode = 'paycode' } = options
  if (resolveData.code !== 200)
    return { kind: 'refused', message: resolveData.msg }
  if (payType === 'SYS' || payType === 'CASH' || isCode(resolveData.state, 1))
    return { kind: 'settled' }
  switch (payType) {
    case 'OFFLINE': return { kind: 'transfer', code: fieldOf(resolveData, offlinePayCode) }
    case 'STRIPE': return { kind: 'page', url: resolveData.data, then: 'ask' }
    case 'YABAND': return { kind: 'page', url: parseJson<{ url: string }>(resolveData.data)?.url, then: 'ask' }
    case 'QK':
    case 'SAND': return { kind: 'cashier' }
    case 'UIPAY': return { kind: 'nothing' }
    case 'CYBERSOURCE': return billingStep(options)
    case 'SHOUXIN': return { kind: 'outside' }
    case 'HJJH': return combinedStep(options)
    case 'FAST': return fastStep(options)
    case 'JINQIANBA': return miniProgramStep(options)
    default: return { kind: 'sheet' }
  }
}

function billingStep(options: SystemPayOptions): PayStep {
  const gateway = readGatewayForm(payParamsOf(options))
  return gateway ? { kind: 'billing', gateway } : { kind: 'unreadable' }
}

function combinedStep({ resolveData }: SystemPayOptions): PayStep {
  const payload = parseJson<CombinedPayload>(resolveData.data) ?? {}
  if (payload.appId && payload.paySign && payload.package)
    return { kind: 'impossible' }
  if (String(payload.ra_Code) !== '100')
    return { kind: 'refused', message: resolveData.msg || payload.rb_CodeMsg || '' }
  switch (payload.r6_FrpCode) {
    case 'ALIPAY_H5': return { kind: 'page', url: /https?:\/\/[^\s'">]+/i.exec(String(payload.rc_Result))?.[0], then: 'orders' }
    case 'WEIXIN_H5_PLUS': return { kind: 'page', url: parseJson<{ openlink?: string }>(payload.rc_Result)?.openlink, then: 'orders' }
    case 'WEIXIN_GZH': return { kind: 'impossible' }
    default: return { kind: 'nothing' }
  }
}

function fastStep(options: SystemPayOptions): PayStep {
  const payload = parseJson<FastPayload>(payParamsOf(options))
  if (!payload)
    return { kind: 'unreadable' }
  if (payload.code !== '0000')
    return { kind: 'refused', message: payload.message }
  switch (options.resolveData.subPayType) {
    case 'KJ_TRANS_APPLY': return { kind: 'sms' }
    case 'WX_LITE_JUMP': {
      const jump = parseJson<{ path: string, query: string }>(payload.data?.jsApi)
      return jump
        ? { kind: 'miniProgram', appId: settings.quickPayMiniProgram, path: `${jump.path}?${jump.query}`, then: 'back' }
        : { kind: 'unreadable' }
    }
    default: return { kind: 'page', url: payload.data?.qrData, then: 'back' }
  }
}

function miniProgramStep(options: SystemPayOptions): PayStep {
  const payload = parseJson<MiniProgramPayload>(payParamsOf(options))
  if (!payload?.data)
    return { kind: 'unreadable' }
  const { payType, originalId, data: { payData } } = payload
  if (['CASHIER_ALIH5', 'CASHIER_ALIAPP', 'CASHIER_WXH5'].includes(payType))
    return { kind: 'page', url: payData, then: 'ask' }
  const path = `pages/hub/lite?q=${encodeURIComponent(payData)}&amount=${options.payMoney ?? ''}`
  return { kind: 'miniProgram', appId: originalId, path, then: 'ask' }
}
