/*
 * Takes applications to open a store and supplies the lists their forms need. Both kinds go
 * through the same apply and differ in the check handed to it, checkClassic or checkSplit. The
 * state route reports how the shopper's application stands. The regions, business categories,
 * banks and branches for the second kind are read from fixed lists, narrowed by what the form has
 * chosen so far.
 */
import type { JinqianbaBranchBank, MccEntry } from '../../src/common/api/store-join'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { merchantAgreement } from '../account/agreements'
import { toPage } from '../decoration/links'
import { guest } from '../routes'
import { apply, checkClassic, checkShopkeeperPhone, checkSplit, isNameFree, joinStateOf, licenseTypes, reviewNow } from '../store-join/applications'
import { bankRegions, banks, branches, mccEntries, merchantRegions } from '../store-join/provider'

/** Applications for a store: the classic one, and the settlement provider's. */
export const routes: Routes = {
  'GET merchant/customer/store/register/state': ({ world }) => ({ data: joinStateOf(world) }),
  'GET system/api/basics/store': guest(() => ({ data: merchantAgreement })),
  /** The reviewer decides at once, for tests. */
  'POST merchant/demo/store/review': guest(({ world }) => {
    // Acts on the world of the request, so a test decides the application of its own shopper and
    // has to send the request in that world.
    reviewNow(world)
    return {}
  }),

  'GET merchant/store/license/type/list': () => ({ data: licenseTypes }),
  'GET customer/api/store/check': ({ data }) => {
    // The answer is empty and the result of the check is not read, so a phone that cannot be used
    // has to show itself as a thrown refusal.
    checkShopkeeperPhone(data.phone)
    return {}
  },
  'POST merchant/customer/store/register/submit': ({ world, data }) => apply(world, data, checkClassic),

  'GET merchant/store/jinqianba/regions': ({ data }) => ({ data: merchantRegions(data.pcode) }),
  'GET merchant/store/jinqianba/bankRegions': ({ data }) => ({ data: bankRegions(data.pcode) }),
  'GET merchant/store/jinqianba/verifyMch': ({ data }) => ({ data: isNameFree(data.mchShortName) ? 'OK' : '商户简称已存在' }),
  'GET merchant/store/jinqianba/mcc': ({ data }) => ({
    data: mccEntries
      .filter(({ attribute, pid }) => attribute === Number(data.attribute) && pid === Number(data.pid))
      .map(({ id, code, name }) => ({ id, code, name } satisfies MccEntry)),
  }),
  'GET merchant/store/jinqianba/banks': ({ data: { bankName = '' } }) => ({ data: { records: banks.filter(({ name }) => name.includes(bankName)) } }),
  'GET merchant/store/jinqianba/branches': ({ data: { bankCode, cityCode, bankBranch = '' } }) => {
    // Each condition applies only if the form has sent it. With just a cityCode, the branches of
    // all banks in that city are found, and the default empty bankBranch matches every name.
    const found = branches.filter(branch =>
      (!bankCode || branch.bankCode === bankCode) && (!cityCode || branch.cityCode === cityCode) && branch.bankName.includes(bankBranch))
    // At most 50 branches are returned, with nothing to say that there were more, so a longer
    // result has to be narrowed by name. The bank and city codes used for the search are left out
    // of the records.
    return { data: { records: found.slice(0, 50).map(({ id, bankNo, bankName }) => ({ id, bankNo, bankName } satisfies JinqianbaBranchBank)) } }
  },
  'POST merchant/customer/store/register/submitJinqianba': ({ world, data }) => apply(world, data, checkSplit),
}

/**
 * Both entries open the same page; joinType in the link selects the kind of application.
 */
export const services: Service[] = [
  { group: 'business', text: '商家入驻', icon: 'store-2-line', link: toPage('/pages/store/join/index') },
  { group: 'business', text: '分账入驻', icon: 'bank-line', link: toPage('/pages/store/join/index?joinType=2') },
]
