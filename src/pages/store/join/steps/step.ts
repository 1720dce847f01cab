import type { StepNumber } from '../drafts'
import type { Row } from '../rows'
import type { JinqianbaJoinForm } from '@/common/api/store-join-forms'

/** What the steps depend on. It is reactive. */
export interface StepContext {
  /** "1" online store, "2" physical store. */
  type: string
  /** "1" a person, "2" an individual business, "3" an enterprise; empty until it is chosen. */
  merchantType: string
}

/** What a draft keeps of a step beside its slice of the application: the words of what was chosen. */
export interface DraftExtras { addressText?: string, mccPid?: number, mccName?: string }

/** One of the five steps of the settlement provider's application. */
export interface Step {
  number: StepNumber
  /** Its slice of the application. */
  form: Partial<JinqianbaJoinForm>
  /** Its rows, on one card or several. */
  cards: () => Row[][]
  /** What is checked after the rows. It tells the user itself. */
  validate?: () => boolean | Promise<boolean>
  extras?: () => DraftExtras
  /** The slice has been refilled from this draft. */
  onRefill?: (draft: DraftExtras) => void
}
