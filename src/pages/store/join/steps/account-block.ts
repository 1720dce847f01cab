import type { RegionChoice, Row } from '../rows'
import type { JinqianbaBank, JinqianbaBranchBank } from '@/common/api/store-join'
import type { AccountField, AccountPrefix } from '@/common/api/store-join-forms'
import { $goTo } from '@/common/navigation'
import { asked, rowsFor } from '../rows'

/** The numbers of each row's label and tip among the texts of the form. */
const textNumbers = {
  settAccount: { number: [17, 15], holder: [18, 16], bank: [19, 17], region: [31], branch: [20, 18], address: [21, 19], front: [22, 20], back: [23, 21] },
  companyAccount: { number: [24, 22], holder: [25, 23], bank: [26, 24], region: [32], branch: [27, 25], address: [28, 26], front: [29, 27], back: [30, 28] },
}

/** The rows of one bank account, whose fields all begin with `prefix`. */
export function accountBlock(form: Record<`${AccountPrefix}${AccountField}`, string>, prefix: AccountPrefix, { phone, hasCard }: { phone?: Row, hasCard: boolean }) {
  const { input, photo, required } = rowsFor(form)
  const name = (field: AccountField) => `${prefix}${field}` as const
  const get = (field: AccountField) => form[name(field)]

  function set(values: Partial<Record<AccountField, string | number>>) {
    for (const [field, value] of Object.entries(values))
      form[name(field as AccountField)] = String(value ?? '')
  }

  function texts(row: keyof typeof textNumbers.settAccount) {
    const [label, tip] = textNumbers[prefix][row]
    return [`store.newJoinFormLabel${label}`, `store.newJoinFormTips${tip}`] as const
  }

  /** A branch is one of a bank in a city: money sent to another's would go astray. */
  function move(values: Parameters<typeof set>[0]) {
    const where = () => `${get('BankCode')} ${get('CityCode')}`
    const before = where()
    set(values)
    if (where() !== before)
      set({ BankBranchCode: '', BankBranchName: '' })
  }

  const chooseRegion = ({ ids, names }: RegionChoice) => move({ ProvinceCode: ids[0], CityCode: ids[1], ProvinceName: names[0], CityName: names[1] })

  const chooseBank = () => $goTo('/pages/store/join/selectJinqianbaBank', {}, {
    SelectJinqianbaBnk: (bank: JinqianbaBank) => move({ BankCode: bank.code, BankName: bank.name }),
  })

  const chooseBranch = () => $goTo('/pages/store/join/selectJinqianbaBranchBank', { bankCode: get('BankCode'), cityName: get('CityName'), cityCode: get('CityCode') }, {
    selectJinqianbaBranchBank: (branch: JinqianbaBranchBank) => set({ BankBranchCode: branch.bankNo, BankBranchName: branch.bankName }),
  })

  const ids = [get('ProvinceCode'), get('CityCode')].filter(Boolean)
  return asked(
    input(name('No'), ...texts('number'), { keyboard: 'number' }),
    input(name('Name'), ...texts('holder')),
    phone ?? false,
    { kind: 'link', text: get('BankName'), open: chooseBank, ...required(name('BankCode'), ...texts('bank')) },
    { kind: 'region', type: 2, label: texts('region')[0], ids, text: `${get('ProvinceName')} ${get('CityName')}`, choose: chooseRegion },
    { kind: 'link', hidden: !get('CityName'), text: get('BankBranchName'), open: chooseBranch, ...required(name('BankBranchCode'), ...texts('branch')) },
    input(name('BankBranchAddress'), ...texts('address')),
    hasCard && photo(name('FrontImg'), ...texts('front')),
    hasCard && photo(name('BackImg'), ...texts('back')),
  )
}
