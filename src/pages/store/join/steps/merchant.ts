import type { RegionChoice } from '../rows'
import type { Step, StepContext } from './step'
import { reactive } from 'vue'
import { verifyMerchantShortName } from '@/common/api/store-join'
import { newSlice } from '@/common/api/store-join-forms'
import { passes } from '@/common/utils/checks'
import { asked, fieldOf, hoursRow, pickPlace, rowsFor } from '../rows'

/** The merchant's names, the owner's contacts and the address on the licence. */
export function newFormThreeChildOne(context: StepContext): Step {
  const form = reactive(newSlice.merchant())
  const region = reactive<Omit<RegionChoice, 'names'>>({ ids: [], text: '' })
  const { input, required, field } = rowsFor(form)

  function choose({ ids, text }: RegionChoice) {
    Object.assign(region, { ids, text })
    const [licenseAddrProvince = '', licenseAddrCity = '', licenseAddrArea = ''] = ids.map(String)
    Object.assign(form, { licenseAddrProvince, licenseAddrCity, licenseAddrArea })
  }

  return {
    number: 1,
    form,
    cards: () => [asked(
      input('mchShortName', 'store.newJoinFormLabel1', 'store.newJoinFormTips1'),
      input('merchantName', 'store.newJoinFormLabel2', 'store.newJoinFormTips2'),
      input('contactName', 'store.fzrxm', 'store.qsrdzxm'),
      input('contactPhone', 'store.fzrdh', 'store.qsrdzdh', { keyboard: 'tel' }),
      input('contactEmail', 'store.newJoinFormLabel3', 'store.newJoinFormTips3'),
      context.type === '2' && hoursRow(form),
      { kind: 'region', ...region, choose, ...required('licenseAddrProvince', 'store.yyzzdz', 'store.qxzyyzzdz') },
      { kind: 'link', text: form.address, open: () => pickPlace(form, field('address')), ...required('address', 'store.yyzzxxdz', 'store.qsryyzzxxdz') },
    )],
    async validate() {
      const { data } = await verifyMerchantShortName(form.mchShortName)
      return passes([[data === 'OK', 'store.newJoinTips3', fieldOf('store.newJoinFormLabel1')]])
    },
    extras: () => ({ addressText: region.text }),
    onRefill({ addressText }) {
      region.text = addressText ?? ''
      region.ids = [form.licenseAddrProvince, form.licenseAddrCity, form.licenseAddrArea].filter(Boolean).map(Number)
    },
  }
}
