import type { SystemPayOptions } from './types'
import type { PayMode } from '@/common/api/pay'
import { reactive, ref } from 'vue'

export type { SystemPayOptions } from './types'

/** Pays whatever a page has created: one instance for each page that takes money. */
export function usePay(_: { fastBankCardCb?: (mode: PayMode, card: { bindCardId: string }) => void } = {}) {
  const payLoading = ref(false)
  const commonViewParam = reactive({ cardValidCodePopupShow: false })

  async function systemPay({ resolveData, successUrl, callBack }: SystemPayOptions) {
    if (callBack)
      callBack({ noPay: true })
    else if (successUrl)
      uni.redirectTo({ url: `/pages/${successUrl(resolveData.paycode ?? '')}` })
  }

  return {
    payLoading,
    systemPay,
    commonViewParam,
    confirmCommonView: (_code: string) => {},
    closeCommonView: () => {},
    checkCardPay: (_mode: PayMode) => {},
  }
}
