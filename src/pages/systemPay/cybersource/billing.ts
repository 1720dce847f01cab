import type { GatewayForm } from '@/common/payment/card-gateway'
import { $t } from '@/common/messages'

export interface BillingField {
  name: string
  label: string
  placeholder: string
  value: string
  /** A field without choices is typed. */
  choices?: GatewayForm['country']
}

/** All that it takes to draw the form. */
export interface BillingForm {
  action: string
  hidden: [name: string, value: string][]
  fields: BillingField[]
  button: string
}

const countryField = 'bill_to_address_country'

/** By the gateway's names: the keys of label and placeholder. */
const fields: Record<string, [label: string, placeholder: string]> = {
  bill_to_forename: ['order.名', 'order.请输入名'],
  bill_to_surname: ['order.姓', 'order.请输入姓'],
  bill_to_phone: ['user.手机号', 'setting.请输入手机号'],
  bill_to_email: ['order.账单邮件地址', 'order.请输入邮件地址'],
  bill_to_address_line1: ['order.账单地址1', 'order.请输入账单地址1'],
  bill_to_address_line2: ['order.账单地址2', 'order.请输入账单地址2'],
  bill_to_address_city: ['order.账单地址城市', 'order.请输入账单地址城市'],
  bill_to_address_state: ['order.账单地址州', 'order.请输入账单地址州'],
  [countryField]: ['order.账单地址国家', 'order.请输入账单地址国家'],
  bill_to_address_postal_code: ['order.账单地址邮政编码', 'order.请输入账单地址邮政编码'],
}

export function billingForm({ action, form, country }: GatewayForm, remembered: Record<string, string> = {}): BillingForm {
  return {
    action,
    hidden: Object.entries(form).filter(([name]) => !Object.keys(fields).includes(name)).map(([name, value]) => [name, String(value ?? '')]),
    fields: Object.entries(fields).map(([name, [label, placeholder]]) =>
      ({ name, label: $t(label), placeholder: $t(placeholder), value: remembered[name] ?? '', choices: name === countryField ? country : undefined })),
    button: $t('order.确认支付'),
  }
}
