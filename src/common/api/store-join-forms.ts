// The two applications for a store, field by field, as they are before anything is entered.
import type { RegionId } from './address'

const blank = <Name extends string>(...names: Name[]) => Object.fromEntries(names.map(name => [name, ''])) as Record<Name, string>

const hoursAndPlace = () => ({ beginTime: '08:00', endingTime: '22:00', locationLatitude: '' as number | '', locationLongitude: '' as number | '' })

/** The classic application. */
export function newStoreJoinForm() {
  return {
    ...blank('name', 'licenseType', 'creditCode', 'licenseAddrDetail', 'legalPrincipalName', 'legalPrincipalIdcard', 'shopkeeperName', 'shopkeeperTelephone', 'businessPhone'),
    ...blank('licenseAddrProvince', 'licenseAddrCity', 'licenseAddrArea', 'licenseAddrTown') as Record<`licenseAddr${'Province' | 'City' | 'Area' | 'Town'}`, RegionId>,
    ...hoursAndPlace(),
    /** Paths on the file host, joined by commas. */
    ...blank('logo', 'realScenePhoto'),
    licenseImgs: [] as string[],
    /** Full links of the front and the back, each in its place. */
    legalPrincipalIdcardImgs: [] as string[],
    /** Both in percent. */
    orderServiceFeePercent: '20' as string | number,
    letRatio: '' as number | '',
  }
}

export type StoreJoinForm = ReturnType<typeof newStoreJoinForm>

const accountFields = ['No', 'Name', 'BankCode', 'BankName', 'BankBranchName', 'BankBranchCode', 'BankBranchAddress', 'FrontImg', 'BackImg', 'ProvinceCode', 'ProvinceName', 'CityCode', 'CityName'] as const

export type AccountField = typeof accountFields[number]

/** The account that is paid into, and the standby one. */
export type AccountPrefix = 'settAccount' | 'companyAccount'

const blankAccount = <Prefix extends AccountPrefix>(prefix: Prefix) => blank(...accountFields.map(field => `${prefix}${field}` as const))

/** The settlement provider's application, in the slices of its five steps. Dates read "2016-03-08". */
export const newSlice = {
  merchant: () => ({
    ...blank('mchShortName', 'merchantName', 'contactName', 'contactPhone', 'contactEmail', 'licenseAddrProvince', 'licenseAddrCity', 'licenseAddrArea', 'address', 'parentPhone'),
    ...hoursAndPlace(),
  }),
  legalPerson: () => ({
    ...blank('legalName', 'legalIdcard', 'legalIdcardAddress', 'legalIdcardFrontImg', 'legalIdcardBackImg', 'idcardInHandImg', 'legalIdcardBegin', 'legalIdcardExpire'),
    contactSex: 'male',
  }),
  license: () => blank('licenseImg', 'mchFullName', 'licenseNo', 'licenseBegin', 'licenseExpire'),
  settlement: () => ({
    /** 1 a corporate account, 2 a private one. */
    settAccountType: 1,
    /** 1: the money goes to the legal person; 2: it does not. */
    settlementType: 1,
    accountPhone: '',
    ...blankAccount('settAccount'),
    ...blankAccount('companyAccount'),
  }),
  shop: () => blank('storeOuterImg', 'storeFrontImg', 'storeInnerImg', 'accountLicenseImg', 'settleAuthPic', 'mccCode'),
}

export function newJinqianbaJoinForm() {
  return { ...newSlice.merchant(), ...newSlice.legalPerson(), ...newSlice.license(), ...newSlice.settlement(), ...newSlice.shop() }
}

export type JinqianbaJoinForm = ReturnType<typeof newJinqianbaJoinForm>

/** The provider fetches these itself, so they are sent as full URLs. */
export const imageFields = [
  'legalIdcardFrontImg',
  'legalIdcardBackImg',
  'idcardInHandImg',
  'licenseImg',
  'settAccountFrontImg',
  'settAccountBackImg',
  'companyAccountFrontImg',
  'companyAccountBackImg',
  'storeOuterImg',
  'storeFrontImg',
  'storeInnerImg',
  'accountLicenseImg',
  'settleAuthPic',
] as const
