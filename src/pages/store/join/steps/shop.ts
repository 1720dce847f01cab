/*
 * Builds the fifth step as a form slice with functions that its caller runs at set moments:
 * `cards` when rows are drawn or checked, `validate` after them, `extras` when a draft is written,
 * `onRefill` when one is read back. `record` is read anew on each `cards` call, so the account
 * papers follow what earlier steps have stored in it.
 */
import type { Ref } from 'vue'
import type { MccChoice } from '../rows'
import type { Step } from './step'
import type { JinqianbaJoinForm } from '@/common/api/store-join-forms'
import { reactive } from 'vue'
import { newSlice } from '@/common/api/store-join-forms'
import { passes } from '@/common/utils/checks'
import { asked, rowsFor } from '../rows'

/** The merchant's trade, photos of the shop, and the papers that the account in `record` calls for. */
export function newFormThreeChildFive(record: JinqianbaJoinForm, consent: Ref<boolean>): Step {
  const form = reactive(newSlice.shop())
  // Kept beside the slice because the application takes the code alone. A pid of -1 means that no
  // category is chosen yet.
  const category = reactive({ name: '', pid: -1 })
  const { photo, required } = rowsFor(form)

  function choose({ code, name, pid }: MccChoice) {
    form.mccCode = code
    Object.assign(category, { name, pid })
  }

  return {
    number: 5,
    form,
    cards: () => [asked(
      { kind: 'mcc', chosen: { ...category, code: form.mccCode }, choose, ...required('mccCode', 'store.newJoinFormLabel33', 'store.newJoinFormTips29') },
      photo('storeOuterImg', 'store.newJoinFormLabel34', 'store.newJoinFormTips30'),
      photo('storeFrontImg', 'store.newJoinFormLabel35', 'store.newJoinFormTips31'),
      photo('storeInnerImg', 'store.newJoinFormLabel36', 'store.newJoinFormTips32'),
      record.settAccountType === 1 && photo('accountLicenseImg', 'store.newJoinFormLabel37', 'store.newJoinFormTips33'),
      record.settAccountType === 1 && record.settlementType === 2 && photo('settleAuthPic', 'store.newJoinFormLabel38', 'store.newJoinFormTips34'),
    )],
    validate: () => passes([[consent.value, 'public.请先阅读并同意用户协议']]),
    extras: () => ({ mccPid: category.pid, mccName: category.name }),
    // `form.mccCode` already holds the draft's code here, since the slice is refilled before this
    // is called.
    onRefill: ({ mccPid, mccName }) => choose({ code: form.mccCode, name: mccName ?? '', pid: mccPid ?? -1 }),
  }
}
