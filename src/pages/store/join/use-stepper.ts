import type { DraftExtras, Step, StepContext } from './steps/step'
import type { JinqianbaJoinForm } from '@/common/api/store-join-forms'
import { computed, reactive, ref } from 'vue'
import { imageFields, newJinqianbaJoinForm } from '@/common/api/store-join-forms'
import { passes } from '@/common/utils/checks'
import { $fullLink } from '@/common/utils/tools'
import { readDraft, writeDraft } from './drafts'
import { checksOf } from './rows'
import { newFormThreeChildTwo } from './steps/legal-person'
import { newFormThreeChildThree } from './steps/license'
import { newFormThreeChildOne } from './steps/merchant'
import { newFormThreeChildFour } from './steps/settlement'
import { newFormThreeChildFive } from './steps/shop'

/** The id of a step's rows on the page. */
export const stepId = ({ number }: Step) => `join-step-${number}`

function refillStep({ number, form, onRefill }: Step) {
  const draft = readDraft(number)
  if (!draft)
    return
  Object.assign(form, Object.fromEntries(Object.entries(form).map(([name, value]) => [name, draft[name] ?? value])))
  onRefill?.(draft as DraftExtras)
}

/** Leads through the steps of the settlement provider's application, and hands the whole of it to `submit`. */
export function useStepper(context: StepContext, submit: (record: JinqianbaJoinForm) => void) {
  /** Holds only what has passed its step's checks. */
  const record = reactive(newJinqianbaJoinForm())
  const consent = ref(false)
  const all = [
    newFormThreeChildOne(context),
    newFormThreeChildTwo(context),
    newFormThreeChildThree(),
    newFormThreeChildFour(context),
    newFormThreeChildFive(record, consent),
  ]

  /** A person has no business licence. */
  const steps = computed(() => all.filter(({ number }) => number !== 3 || context.merchantType !== '1'))
  const currentStep = ref(0)
  const isLast = computed(() => currentStep.value === steps.value.length - 1)

  function turn(by: number) {
    currentStep.value += by
    uni.pageScrollTo({ scrollTop: 0, duration: 300 })
  }

  async function next() {
    const step = steps.value[currentStep.value]
    // The keyboard stays usable while the server is asked
    const slice = { ...step.form }
    if (!passes(checksOf(step.cards().flat(), `#${stepId(step)}`)) || await step.validate?.() === false)
      return
    writeDraft(step.number, { ...slice, ...step.extras?.() })
    Object.assign(record, slice)
    if (isLast.value)
      submit({ ...record, ...Object.fromEntries(imageFields.map(name => [name, $fullLink(record[name])])) })
    else
      turn(1)
  }

  return { steps, currentStep, isLast, consent, next, back: () => turn(-1), refill: () => all.forEach(refillStep) }
}
