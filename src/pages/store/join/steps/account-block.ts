import type { RegionChoice, Row } from '../rows'
import type { BranchQuery, JinqianbaBank, JinqianbaBranchBank } from '@/common/api/store-join'
import type { AccountField, AccountPrefix } from '@/common/api/store-join-forms'
import { $goTo } from '@/common/navigation'
import { asked, rowsFor } from '../rows'

type AccountTexts = Record<'number' | 'holder' | 'bank' | 'branch' | 'address' | 'front' | 'back', [label: string, tip: string]> & { region: string }

const accountTexts: Record<AccountPrefix, AccountTexts> = {
  settAccount: {
    number: ['store.newJoinFormLabel17', 'store.newJoinFormTips15'],
    holder: ['store.newJoinFormLabel18', 'store.newJoinFormTips16'],
    bank: ['store.newJoinFormLabel19', 'store.newJoinFormTips17'],
    region: 'store.newJoinFormLabel31',
    branch: ['store.newJoinFormLabel20', 'store.newJoinFormTips18'],
    address: ['store.newJoinFormLabel21', 'store.newJoinFormTips19'],
    front: ['store.newJoinFormLabel22', 'store.newJoinFormTips20'],
    back: ['store.newJoinFormLabel23', 'store.newJoinFormTips21'],
  },
  companyAccount: {
    number: ['store.newJoinFormLabel24', 'store.newJoinFormTips22'],
    holder: ['store.newJoinFormLabel25', 'store.newJoinFormTips23'],
    bank: ['store.newJoinFormLabel26', 'store.newJoinFormTips24'],
    region: 'store.newJoinFormLabel32',
    branch: ['store.newJoinFormLabel27', 'store.newJoinFormTips25'],
    address: ['store.newJoinFormLabel28', 'store.newJoinFormTips26'],
    front: ['store.newJoinFormLabel29', 'store.newJoinFormTips27'],
    back: ['store.newJoinFormLabel30', 'store.newJoinFormTips28'],
  },
}

/** The rows of one bank account, whose fields all begin with `prefix`. */
export function accountBlock(
  form: Record<`${AccountPrefix}${AccountField}`, string>,
  prefix: AccountPrefix,
  { phone, hasCard }: { phone?: Row, hasCard: boolean },
) {
  const { input, photo, required } = rowsFor(form)
  const texts = accountTexts[prefix]
  const name = (field: AccountField) => `${prefix}${field}` as const
  const get = (field: AccountField) => form[name(field)]

  function set(values: Partial<Record<AccountField, string | number>>) {
    for (const [field, value] of Object.entries(values))
      form[name(field as AccountField)] = String(value ?? '')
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

  function chooseBranch() {
    const query: BranchQuery = { bankCode: get('BankCode'), cityName: get('CityName'), cityCode: get('CityCode') }
    $goTo('/pages/store/join/selectJinqianbaBranchBank', { ...query }, {
      selectJinqianbaBranchBank: (branch: JinqianbaBranchBank) => set({ BankBranchCode: branch.bankNo, BankBranchName: branch.bankName }),
    })
  }

  const ids = [get('ProvinceCode'), get('CityCode')].filter(Boolean)
  return asked(
    input(name('No'), ...texts.number, { keyboard: 'number' }),
    input(name('Name'), ...texts.holder),
    phone ?? false,
    { kind: 'link', text: get('BankName'), open: chooseBank, ...required(name('BankCode'), ...texts.bank) },
    { kind: 'region', type: 2, label: texts.region, ids, text: `${get('ProvinceName')} ${get('CityName')}`, choose: chooseRegion },
    { kind: 'link', hidden: !get('CityName'), text: get('BankBranchName'), open: chooseBranch, ...required(name('BankBranchCode'), ...texts.branch) },
    input(name('BankBranchAddress'), ...texts.address),
    hasCard && photo(name('FrontImg'), ...texts.front),
    hasCard && photo(name('BackImg'), ...texts.back),
  )
}
