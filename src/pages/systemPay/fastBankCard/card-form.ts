import type { CardApplication } from '@/common/api/quick-pay-cards'

/** What the shopper fills in to bind a card. */
export interface CardForm {
  realname: string
  idcard: string
  /** Only has to be named: it tells the limits. */
  bank: string
  bankcode: string
  phone: string
  /** "D" debit, "C" credit. */
  cardType: string
  validDate: string
  cvv2: string
}

export const emptyForm = (): CardForm => ({ realname: '', idcard: '', bank: '', bankcode: '', phone: '', cardType: '', validDate: '', cvv2: '' })

/** What a missing field is asked for with. */
export const prompts: Record<keyof CardForm, string> = {
  realname: 'user.请输入持卡人姓名',
  idcard: 'user.请输入身份证号码',
  bank: 'payment.chooseBank',
  bankcode: 'user.请输入银行卡卡号',
  phone: 'user.请输入银行预留手机号码',
  cardType: 'user.请选择银行卡类型',
  validDate: 'payment.validDateMissing',
  cvv2: 'payment.cvv2Missing',
}

const credit = ['validDate', 'cvv2'] as const
const forCode = ['bank', 'realname', 'bankcode', 'phone', 'idcard', 'cardType'] as const
const forBinding = ['realname', 'bankcode', 'phone', 'idcard', 'cardType', ...credit] as const

/** The request for the first thing that is missing before the bank can send a code, or the card can be bound. */
export function missing(form: CardForm, purpose: 'code' | 'binding') {
  const needed = purpose === 'code' ? [...forCode, ...credit] : forBinding
  const field = needed.find(field => !form[field] && (form.cardType === 'C' || !credit.includes(field as 'cvv2')))
  return field && prompts[field]
}

export const applicationOf = ({ realname, idcard, bankcode, phone, cardType, validDate, cvv2 }: CardForm, payId: string): CardApplication => ({
  identitytype: '00',
  identityno: idcard,
  bankcardno: bankcode,
  username: realname,
  mobile: phone,
  cdflag: cardType,
  payId,
  ...cardType === 'C' && { validDate, cvv2 },
})
