import type { Step } from './step'
import { computed, reactive, ref } from 'vue'
import { recognizeBusinessLicense } from '@/common/api/recognition'
import { newSlice } from '@/common/api/store-join-forms'
import { $fullLink } from '@/common/utils/tools'
import { fillIn, recognised, recognisedDate } from '../recognition'
import { rowsFor, validityRow } from '../rows'

/** The business licence. */
export function newFormThreeChildThree(): Step {
  const form = reactive(newSlice.license())
  const { input, photo, field } = rowsFor(form)

  const first = recognised(
    field('licenseImg'),
    imgFile => recognizeBusinessLicense({ imgFile, side: 'face' }),
    ({ name, reg_num, establish_date, valid_period }) => fillIn(form, {
      mchFullName: name,
      licenseNo: reg_num,
      licenseBegin: recognisedDate(establish_date),
      licenseExpire: recognisedDate(valid_period),
    }),
  )

  /** Two can be shown, but the provider takes one. */
  const shown = ref('')
  const photos = computed({
    get: () => shown.value,
    set(paths) {
      shown.value = paths
      first.value = $fullLink(paths.split(',')[0])
    },
  })

  return {
    number: 3,
    form,
    cards: () => [[
      photo('licenseImg', 'store.yyzz', 'store.qscyyzz', { model: photos, max: 2, count: 2 }),
      input('mchFullName', 'store.newJoinFormLabel11', 'store.newJoinFormTips13'),
      input('licenseNo', 'store.newJoinFormLabel12', 'store.newJoinFormTips14'),
      validityRow(field('licenseBegin'), field('licenseExpire')),
    ]],
    onRefill: () => void (shown.value = form.licenseImg),
  }
}
