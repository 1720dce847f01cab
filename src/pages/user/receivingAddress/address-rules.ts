import type { CountryArea } from '@/common/api/user'

/** What an address cannot do without. */
export interface AddressFields { name: string, phone: string, nameExt: string, address: string }

export type AddressProblems = Partial<Record<keyof AddressFields, string>>

const prompts = {
  name: 'user.请输入收货人姓名',
  phone: 'user.请输入联系电话',
  nameExt: 'user.请选择所在地区',
  address: 'user.请输入详细地址',
}

/** What is wrong with an address: for each such field the key of a message. */
export function problemsOf(fields: AddressFields): AddressProblems {
  const problems: AddressProblems = {}
  for (const field of Object.keys(prompts) as (keyof AddressFields)[]) {
    if (!fields[field].trim())
      problems[field] = prompts[field]
  }
  if ([...fields.name.trim()].length === 1)
    problems.name = 'user.姓名长度最少为两位'
  return problems
}

/** The calling code that the form begins with: the address's own, else the shopper's, else that of the first country. */
export function firstCountry(countries: CountryArea[], ofAddress?: string, ofShopper?: string) {
  if (ofAddress)
    return ofAddress
  if (ofShopper)
    return countries.find(({ countryArea }) => String(countryArea) === ofShopper)?.countryArea ?? ''
  return countries[0]?.countryArea ?? ''
}
