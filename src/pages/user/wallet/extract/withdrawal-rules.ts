/*
 * Turns a withdrawal form and the shop's settings into checks, request fields and the text of the
 * fee. The configKey of the mode decides whether an account or a card is required.
 */
import type { BankCard, CashMode, WithdrawSettings } from '@/common/api/withdrawal'
import type { Check } from '@/common/utils/checks'
import { $t } from '@/common/messages'
import { isCode } from '@/common/utils/code'
import { decimal, exceeds, readAmount } from '@/common/utils/money'

export interface Withdrawal {
  amount: string
  mode?: CashMode
  /** At WeChat or Alipay. */
  account: string
  card?: BankCard
}

export const goesToCard = (mode?: CashMode) => mode?.configKey === 'cash.mode.yhk'
export const goesToAccount = (mode?: CashMode) => mode?.configKey === 'cash.mode.wx' || mode?.configKey === 'cash.mode.zfb'

/** Without the shop's settings nothing is withdrawn: the fee is unknown. */
export function withdrawalChecks({ amount, mode, account, card }: Withdrawal, settings?: WithdrawSettings): Check[] {
  const money = readAmount(amount)
  return [
    [money, 'user.请输入提现金额'],
    [decimal(money).gte(decimal(settings?.minval)), `${$t('user.最低提现金额为')}${settings?.minval}`],
    [settings && !exceeds(money, settings.maxval), `${$t('user.最高提现金额为')}${settings?.maxval ?? 0}`],
    [mode?.configKey, 'user.请选择提现方式'],
    [!goesToAccount(mode) || account, 'user.请输入提现账号'],
    [!goesToCard(mode) || card?.bankname, 'user.请选择银行卡'],
  ]
}

/**
 * Expects a form that passed the checks, since the amount is asserted to be there. Any mode but
 * the bank card sends the trimmed account.
 */
export function withdrawalFields({ amount, mode, account, card }: Withdrawal) {
  return { cashmoney: readAmount(amount)!, payType: mode?.remark, ...goesToCard(mode) ? { bankid: card?.id } : { bankcode: account.trim() } }
}

/**
 * With a scaleModel of 1, or none, scale is a fraction: 0.006 gives "0.6%". Otherwise it is an
 * amount behind the currency sign, 0 when absent.
 */
export function withdrawalFeeText({ scale, scaleModel }: WithdrawSettings, currencySign: string) {
  return isCode(scaleModel ?? 1, 1) ? `${decimal(scale).times(100).toFixed()}%` : `${currencySign}${scale ?? 0}`
}
