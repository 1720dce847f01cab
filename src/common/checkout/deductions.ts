import type { DeductionOption, OrderLine, OrderPreview } from '@/common/api/checkout'
import { decimal } from '@/common/utils/money'

/** Which accounts pay part of a line: their strategies joined with commas, by specification. An empty text is none. */
export type DeductionMap = Record<string, string>

export const optionsOf = (line?: OrderLine): DeductionOption[] => line?.params?.deductionStrategy ?? []

export const strategiesOf = (options: DeductionOption[]) => options.filter(({ check }) => check).map(({ strategy }) => strategy).join(',')

/** The choice that a priced order was made with. */
export function deductionMap(preview?: OrderPreview): DeductionMap {
  const lines = (preview?.orderVos ?? []).flatMap(({ deputys }) => deputys ?? []).filter(line => optionsOf(line).length)
  return Object.fromEntries(lines.map(line => [line.commoditySpecId, strategiesOf(optionsOf(line))]))
}

export const canPay = ({ check, deductMoney }: DeductionOption) => !!check || decimal(deductMoney).gt(0)

/** Chooses an account. Where only one may pay, the others lose their mark; otherwise a second tap takes it back. */
export function toggleDeduction(options: DeductionOption[], chosen: DeductionOption, isSingle: boolean): DeductionOption[] {
  return options.map(option => ({
    ...option,
    check: option.id === chosen.id ? isSingle || !option.check : !isSingle && option.check,
  }))
}

export function deductionTotal(options: DeductionOption[]) {
  return options.filter(({ check }) => check).reduce((sum, { deductMoney }) => sum.plus(decimal(deductMoney)), decimal(0)).round(2).toNumber()
}

/** What points are worth; the server's own amount while their price is unknown. */
export function worthOf({ floatingMoney, deductMoney }: DeductionOption, tokenPrice?: number) {
  return Number(tokenPrice) > 0 ? decimal(floatingMoney).div(decimal(tokenPrice)).round(2).toNumber() : Number(deductMoney) || 0
}
