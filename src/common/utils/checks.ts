import { $t } from '@/common/messages'
import { $toastApp } from './feedback'

/** What has to be true, the text (or its key) that says so when it is not, and for a long form the selector of the field. */
export type Check = readonly [holds: unknown, problem: string, field?: string]

/** Blank text counts as nothing. */
const firstFailed = (checks: Check[]) => checks.find(([holds]) => !(typeof holds === 'string' ? holds.trim() : holds))

export const firstProblem = (checks: Check[]) => firstFailed(checks)?.[1]

/** Whether all checks hold. The user is told of the first that does not, and the page scrolls to its field. */
export function passes(checks: Check[]) {
  const [, problem, field] = firstFailed(checks) ?? []
  if (problem)
    $toastApp($t(problem))
  if (field)
    uni.pageScrollTo({ selector: field, duration: 200 })
  return !problem
}
