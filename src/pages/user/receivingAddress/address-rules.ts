import type { CountryArea } from '@/common/api/user'
import type { Check } from '@/common/utils/checks'
import { firstProblem } from '@/common/utils/checks'

/** What an address cannot do without. */
export interface AddressFields { name: string, phone: string, nameExt: string, address: string }

type AddressProblems = Partial<Record<keyof AddressFields, string>>

/** What is wrong with an address: for each such field the key of a message. */
export function problemsOf({ name, phone, nameExt, address }: AddressFields): AddressProblems {
  const checks: Record<keyof AddressFields, Check[]> = {
    name: [[name, 'user.请输入收货人姓名'], [[...name.trim()].length > 1, 'user.姓名长度最少为两位']],
    phone: [[phone, 'user.请输入联系电话']],
    nameExt: [[nameExt, 'user.请选择所在地区']],
    address: [[address, 'user.请输入详细地址']],
  }
  return Object.fromEntries(Object.entries(checks).map(([field, ofField]) => [field, firstProblem(ofField)]).filter(([, problem]) => problem))
}

/** The calling code that a new address begins with: the shopper's, or else that of the first country. */
export function firstCountry(countries: CountryArea[], ofShopper?: string) {
  const country = ofShopper ? countries.find(({ countryArea }) => String(countryArea) === ofShopper) : countries[0]
  return String(country?.countryArea ?? '')
}
