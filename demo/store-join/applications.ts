/*
 * Takes applications to open a store and plays the reviewer. `apply` refuses while an application
 * is under review or approved, then runs the form check that its caller hands in and records when
 * the review ends. No verdict is stored: `joinStateOf` derives it from the clock and the number of
 * applications. Checks throw a `Refusal` through `demand`, so the first failure ends the
 * submission and its message becomes the answer.
 */
import type { StoreJoinState } from '../../src/common/api/store-join'
import type { Plain } from '../../src/common/utils/code'
import type { World } from '../world'
import { firstLevel } from '../catalogue/categories'
import { stores } from '../catalogue/stores'
import { Refusal } from '../routes'
import { defineState } from '../world'
import { branches, mccEntries, merchantRegions } from './provider'

type Fields = Record<string, string>

const reviewTimeMs = 30_000

const applicationsOf = defineState(() => [] as { reviewedAt: number }[])

/** The reviewer finds fault with a visitor's first application, and approves the next. */
export function joinStateOf(world: World): Plain<StoreJoinState> | null {
  const applications = applicationsOf(world)
  const latest = applications.at(-1)
  if (!latest)
    return null
  if (Date.now() < latest.reviewedAt)
    return { state: 1, rejectRemark: '' }
  // The count alone decides: the first is rejected 30 seconds after it was sent, the second is
  // approved after the same wait, and `apply` then accepts no third.
  return applications.length === 1 ? { state: 3, rejectRemark: '营业执照照片反光，统一社会信用代码无法辨认，请重新拍摄后提交' } : { state: 2, rejectRemark: '' }
}

/**
 * Ends the wait without changing the verdict: a first application still comes out rejected.
 */
export const reviewNow = (world: World) => applicationsOf(world).forEach(application => application.reviewedAt = 0)

function demand(holds: unknown, refusal: string) {
  if (!holds)
    throw new Refusal(refusal)
}

/**
 * `names` is split at single spaces and each part gets the prefix, so `No` with `settAccount`
 * reads `settAccountNo`. Missing and blank values both fail.
 */
const demandFields = (data: Fields, names: string, prefix = '') => names.split(' ').forEach(name => demand(data[prefix + name]?.trim(), `${prefix}${name} 不能为空`))

export const licenseTypes = ['企业法人营业执照', '个体工商户营业执照', '农民专业合作社营业执照'].map((name, index) => ({ id: index + 1, name }))

/** The phone of a shopkeeper who has a store already. */
const takenPhone = '13900139000'

export function checkShopkeeperPhone(phone: string) {
  demand(/^1\d{10}$/.test(phone), '手机号格式有误')
  demand(phone !== takenPhone, '该手机号已绑定其他店铺')
}

export const isNameFree = (name: string) => !stores.some(store => store.name === name)

export function checkClassic(data: Fields) {
  demandFields(data, 'name logo licenseImgs creditCode licenseAddrProvince licenseAddrDetail locationLatitude locationLongitude beginTime endingTime')
  demandFields(data, 'legalPrincipalName legalPrincipalIdcard legalPrincipalIdcardImgs shopkeeperName businessPhone orderServiceFeePercent')
  if (data.type === '2')
    demandFields(data, 'realScenePhoto')
  demand(isNameFree(data.name), '店铺名称已存在')
  demand(licenseTypes.some(({ id }) => String(id) === data.licenseType), '执照类型不存在')
  // Wants four decimals, from 0.0000 to 1.0000: `0.8500` passes, `0.85` and `1` do not.
  demand(/^(?:0\.\d{4}|1\.0000)$/.test(data.letRatio), '赠予折扣有误')
  checkShopkeeperPhone(data.shopkeeperTelephone)
}

function checkAccount(data: Fields, prefix: string) {
  demandFields(data, `No Name BankCode BankBranchCode BankBranchAddress ProvinceCode CityCode${data.settAccountType === '2' ? ' FrontImg BackImg' : ''}`, prefix)
  const branch = branches.find(({ bankNo }) => bankNo === data[`${prefix}BankBranchCode`])
  // For an unknown branch the left side is undefined. `demandFields` has made sure that the bank
  // code is there, so the comparison fails before `branch.cityCode` is read.
  demand(branch?.bankCode === data[`${prefix}BankCode`] && branch.cityCode === data[`${prefix}CityCode`], '开户支行与开户行或地区不符')
}

export function checkSplit(data: Fields) {
  demandFields(data, 'merchantType provinceCode cityCode mchShortName merchantName contactName contactPhone contactEmail licenseAddrProvince address')
  demandFields(data, 'legalName legalIdcard legalIdcardAddress legalIdcardFrontImg legalIdcardBackImg legalIdcardBegin accountPhone storeOuterImg storeFrontImg storeInnerImg')
  if (data.merchantType !== '3')
    demandFields(data, 'idcardInHandImg')
  if (data.merchantType !== '1')
    demandFields(data, 'licenseImg mchFullName licenseNo licenseBegin licenseExpire')
  if (data.settAccountType === '1')
    demandFields(data, 'accountLicenseImg')
  // Needs the city code demanded above, as `merchantRegions` lists the provinces for an empty one.
  // A city without districts skips the area check.
  const districts = merchantRegions(data.cityCode)
  demand(!districts.length || districts.some(({ code }) => code === data.areaCode), '商家地址有误')
  demand(isNameFree(data.mchShortName), '商户简称已存在')
  // Attribute 2 marks the trades inside a group; the group itself cannot be chosen.
  demand(mccEntries.some(({ attribute, code }) => attribute === 2 && code === data.mccCode), '经营行业不存在')
  checkAccount(data, 'settAccount')
  if (data.settlementType === '2' || (data.merchantType === '3' && data.settAccountType === '2'))
    checkAccount(data, 'companyAccount')
}

export function apply(world: World, data: Fields, checkForm: (data: Fields) => void) {
  const state = joinStateOf(world)?.state
  demand(state !== 1, '您的入驻申请正在审核中，请勿重复提交')
  demand(state !== 2, '您已入驻店铺')
  demand(['1', '2'].includes(data.type) && firstLevel(data.type).some(({ id }) => id === data.industry), '经营类目不存在')
  demand(data.countryId !== '-1', '国家或地区不存在')
  checkForm(data)
  // Comes after all checks, so a refused form does not use up the first application, the one that
  // gets rejected.
  applicationsOf(world).push({ reviewedAt: Date.now() + reviewTimeMs })
  return { msg: '提交成功' }
}
