import { $t } from '@/common/messages'
import { $toastApp } from './feedback'

/** What has to be true, and the text (or its key) that says so when it is not. */
export type Check = readonly [holds: unknown, problem: string]

/** The problem of the first check that fails. Blank text counts as nothing. */
export const firstProblem = (checks: Check[]) => checks.find(([holds]) => !(typeof holds === 'string' ? holds.trim() : holds))?.[1]

/** Whether all checks hold. The user is told of the first that does not. */
export function passes(checks: Check[]) {
  const problem = firstProblem(checks)
  if (problem)
    $toastApp($t(problem))
  return !problem
}
