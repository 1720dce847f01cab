import type { PayResult } from './index'
import { $t } from '@/common/messages'
import { settings } from '@/common/settings'
import { $showModal, $toastApp } from '@/common/utils/feedback'
import { parseJson } from '@/common/utils/json'
import { hideMask } from '@/common/utils/loading-mask'
import { launchMiniProgram } from './mini-program'
// #ifdef H5
import { payInStandIn } from './stand-in.h5'
// #endif

interface CashierResult { funcCode?: string, tokenId?: string, resultCode?: string }

/** The payment goes on in the provider's mini program. */
const inMiniProgram = '01010005'

/** Runs the provider's own cashier, which is another module on each kind of phone. Nothing when this build lacks it. */
function openCashier(payParams: unknown): Promise<CashierResult | void> {
  return new Promise((resolve) => {
    const done = (result: unknown) => resolve(parseJson<CashierResult>(result) ?? {})
    const [name, method] = uni.getSystemInfoSync().osName === 'ios' ? ['QKPTLib-QKPLibModule', 'sandQKPCashierPayMethod'] : ['SandPayTypeModule', 'cashierPay']
    const plugin = (uni as any).requireNativePlugin(name) // missing from the types
    if (plugin?.[method])
      plugin[method](payParams, done)
    else
      resolve()
  })
}

/** Pays with the provider's cashier. The mask of the page stays until it has returned. */
export async function cashierPluginPay({ payParams }: { payParams: unknown }): Promise<PayResult> {
  // #ifdef APP-PLUS
  const result = await openCashier(payParams).finally(hideMask)
  if (!result) {
    $toastApp($t('payment.notOpened'))
    return 'unopened'
  }
  const { funcCode, tokenId, resultCode } = result
  if (funcCode !== inMiniProgram)
    return resultCode === '0000' ? 'made' : 'refused'
  const path = `pages/zf/index?token_id=${tokenId}&funcCode=${inMiniProgram}`
  if (!await launchMiniProgram({ appId: settings.cashierMiniProgram, path }))
    return 'unopened'
  return await $showModal({ content: $t('classify.是否支付成功') }) ? 'made' : 'cancelled'
  // #endif
  // #ifndef APP-PLUS
  hideMask()
  return payInStandIn(JSON.stringify(payParams))
  // #endif
}
