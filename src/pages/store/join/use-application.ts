/*
 * Carries an application from the questions before the form to its submission. `next` checks the
 * rows for the kind of application and turns to the form; the form then hands its data to
 * `submitClassic` or `submitSplit`. Both go through the one `send`, which adds the type, category
 * and country, waits for the submission and then leaves the page, so they share `sending`. The
 * choices made before the form stay in refs here, and `back` returns to them without clearing
 * anything.
 */
import type { RegionChoice, Row } from './rows'
import type { JoinBasics } from '@/common/api/store-join'
import type { JinqianbaJoinForm, StoreJoinForm } from '@/common/api/store-join-forms'
import { computed, ref } from 'vue'
import { getCategoryList } from '@/common/api/categories'
import { getStoreJoinState, joinStates, submitStoreJoin, submitStoreJoinJinqianba } from '@/common/api/store-join'
import { useRecord } from '@/common/hooks/use-load'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $back, $goRedirectTo, pageRouteAt } from '@/common/navigation'
import { answerOpener } from '@/common/navigation/opener'
import { isLost } from '@/common/request'
import { useUserStore } from '@/common/stores'
import { passes } from '@/common/utils/checks'
import { isCode } from '@/common/utils/code'
import { $showModal } from '@/common/utils/feedback'
import { recordsOf } from '@/common/utils/records'
import { readDraft, removeDrafts } from './drafts'
import { checksOf, loadProblem } from './rows'

const merchantTypes = [{ id: '2', name: 'store.merchantType2' }, { id: '3', name: 'store.merchantType3' }]

/** An application whose response was lost is looked up: sent again, it would be refused. */
async function arrives(submission: Promise<unknown>) {
  try {
    await submission
  }
  catch (reason) {
    // A refusal is rethrown without a lookup. A lost response counts as arrived only if the state
    // is now in review; in any other state the first error goes on, and `send` doesn't move to the
    // result. If the lookup itself fails, its own error is thrown.
    if (!isLost(reason) || !isCode((await getStoreJoinState()).data?.state, joinStates.inReview))
      throw reason
  }
}

/** An application for a store of that type, from its category to its submission. `isSplit`: through the settlement provider. */
export function useApplication(type: string, isSplit: boolean) {
  const user = useUserStore()

  /** 1 at first, 3 on the form, 2 back from it. */
  const step = ref(1)
  const categories = useRecord(() => getCategoryList({ type }))
  const category = ref<string | number>('')
  const merchantType = ref('')
  const address = ref<RegionChoice>({ ids: [], names: [], text: '' })
  /** The user wants to go on with the drafts. */
  const hasGetlocal = ref(false)

  const formTwo = (): Row[] => [
    {
      kind: 'select',
      label: 'store.newJoinTxt1',
      placeholder: 'store.qxzlm',
      model: category,
      options: recordsOf(categories.record.value),
      problem: loadProblem(categories),
      checks: [[category.value !== '', 'store.qxzlm']],
    },
  ]
  const newFormTwo = (): Row[] => [
    ...formTwo(),
    {
      kind: 'select',
      label: 'store.newJoinTxt2',
      placeholder: 'store.newJoinTips1',
      model: merchantType,
      options: merchantTypes,
      checks: [[merchantType.value, 'store.newJoinTips1']],
    },
    {
      kind: 'region',
      type: 1,
      label: 'order.商家地址',
      placeholder: 'store.newJoinTips2',
      ...address.value,
      choose: region => address.value = region,
      checks: [[address.value.ids.length >= 2, 'store.newJoinTips2']], // the picker ends at a city only when that has no districts
    },
  ]
  /** What is asked before the form, and what was chosen there. */
  const rows = computed(isSplit ? newFormTwo : formTwo)
  const choices = () => [category.value, merchantType.value, address.value]

  function turnTo(next: number) {
    step.value = next
    uni.pageScrollTo({ scrollTop: 0, duration: 0 })
  }

  async function next() {
    // On the form this does nothing, so the drafts aren't offered a second time.
    if (step.value === 3 || !passes(checksOf(rows.value)))
      return
    turnTo(3)
    // The form is already on screen while this question is open, so `hasGetlocal` changes after
    // the form has appeared. Code that refills from the drafts has to react to that change.
    if (isSplit && readDraft(1))
      hasGetlocal.value = await $showModal({ content: $t('store.localStorageTips') })
  }

  const [send, sending] = useSubmit(async (submit: (basics: JoinBasics) => Promise<unknown>) => {
    await submit({ type, industry: category.value, countryId: (await user.getCountryArea())?.id })
    if (pageRouteAt(2) !== '/pages/store/join/type')
      return $goRedirectTo('/pages/store/join/success', { type: 'success' })
    answerOpener('sent', true) // that page goes on to the result
    $back()
  })

  // The form holds a percentage and the request takes a fraction as text with four decimals: 30
  // becomes "0.3000". `basics` is spread after the form, so its values win where both have a
  // field.
  const submitClassic = (form: StoreJoinForm) =>
    send(basics => arrives(submitStoreJoin({ ...form, ...basics, letRatio: (Number(form.letRatio) / 100).toFixed(4) })))

  const submitSplit = (form: JinqianbaJoinForm) => send(async (basics) => {
    // Ids and names are matched by position. For a city without districts there are two of each,
    // which leaves `areaCode` and `area` undefined.
    const { ids: [provinceCode, cityCode, areaCode], names: [province, city, area] } = address.value
    await arrives(submitStoreJoinJinqianba({ ...form, ...basics, merchantType: merchantType.value, provinceCode, cityCode, areaCode, province, city, area }))
    // Reached only when the application has arrived. After a failure the drafts are kept for
    // another attempt.
    removeDrafts()
  })

  return { step, rows, choices, merchantType, hasGetlocal, next, back: () => turnTo(2), sending, submitClassic, submitSplit }
}
