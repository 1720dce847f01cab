import type { BrandDeduction, BrandOrder, BrandPayMode } from '@/common/api/partner-brands'
import { decimal, isAmount } from '@/common/utils/money'

/** One of the platform's own modes, and one of a payment provider. */
export interface ModeChoice { platform?: BrandPayMode, provider?: BrandPayMode }

/** The amount at the head of the cashier, and the one that is asked for: the server's own total where it names one. The offer comes off both. */
export function amountsOf(order?: Partial<BrandOrder>, offer?: BrandDeduction) {
  const less = (amount: ReturnType<typeof decimal>) => Math.max(0, amount.minus(decimal(offer?.deductMoney)).toNumber())
  const shown = less(decimal(order?.convertUnitMoney).plus(decimal(order?.userCharge)))
  if (isAmount(order?.orderMoneyPay))
    return { shown, due: less(decimal(order?.orderMoneyPay)) }
  return { shown, due: isAmount(order?.convertUnitMoney) ? shown : undefined }
}

/** What the user is told while the choice is not complete. */
export function missingChoice({ platform, provider }: ModeChoice, isSingle: boolean) {
  if (isSingle)
    return platform || provider ? undefined : '请选择支付方式'
  return !platform ? '请选择平台支付方式' : !provider ? '请选择三方支付方式' : undefined
}
