import type { Step, StepContext } from './step'
import { reactive, ref, watch } from 'vue'
import { recognizeIdCard } from '@/common/api/recognition'
import { newSlice } from '@/common/api/store-join-forms'
import { fillIn, recognised, recognisedDate } from '../recognition'
import { asked, rowsFor, validityRow } from '../rows'

const [limited, longTerm] = [1, 2]
const terms = [{ id: limited, name: 'store.newJoinFormLabel8' }, { id: longTerm, name: 'store.newJoinFormLabel9' }]
const sexes = [{ id: 'male', name: 'setting.男' }, { id: 'female', name: 'setting.女' }]

/** The legal person, as the ID card has it. */
export function newFormThreeChildTwo(context: StepContext): Step {
  const form = reactive(newSlice.legalPerson())
  const { input, photo, field } = rowsFor(form)

  const term = ref(limited)
  watch(term, () => term.value === longTerm && (form.legalIdcardExpire = ''), { flush: 'sync' })

  const front = recognised(field('legalIdcardFrontImg'), imgFile => recognizeIdCard({ imgFile, side: 'face' }), ({ name, num, address, sex }) =>
    fillIn(form, { legalName: name, legalIdcard: num, legalIdcardAddress: address, contactSex: sex && (sex === '女' ? 'female' : 'male') }))

  const back = recognised(field('legalIdcardBackImg'), imgFile => recognizeIdCard({ imgFile, side: 'back' }), ({ start_date, end_date }) => {
    if (start_date || end_date) // a side that could not be read says nothing of the term
      term.value = end_date && end_date !== '长期' ? limited : longTerm
    fillIn(form, { legalIdcardBegin: recognisedDate(start_date), legalIdcardExpire: recognisedDate(end_date) })
  })

  return {
    number: 2,
    form,
    cards: () => [asked(
      { kind: 'idCard', label: 'store.frsfzzp', front, back, checks: [[front.value, 'store.newJoinFormTips8'], [back.value, 'store.newJoinFormTips9']] },
      input('legalName', 'store.frxm', 'store.qsrfrxm'),
      { kind: 'select', label: 'store.newJoinFormLabel4', model: field('contactSex'), options: sexes },
      input('legalIdcard', 'store.frsfzhm', 'store.qsrfrsfzhm', { keyboard: 'idcard' }),
      input('legalIdcardAddress', 'store.newJoinFormLabel10', 'store.newJoinFormTips5'),
      context.merchantType !== '3' && photo('idcardInHandImg', 'store.newJoinFormLabel5', 'store.newJoinFormTips4'),
      { kind: 'select', label: 'store.newJoinFormLabel6', model: term, options: terms },
      validityRow(field('legalIdcardBegin'), term.value === limited ? field('legalIdcardExpire') : undefined),
    )],
    onRefill: () => void (term.value = form.legalIdcardExpire ? limited : longTerm),
  }
}
