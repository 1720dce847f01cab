import { userItem } from '@/common/storage'
import { useUserStore } from '@/common/stores'

export type StepNumber = 1 | 2 | 3 | 4 | 5

const drafts = [1, 2, 3, 4, 5].map(step => userItem<Record<string, unknown>>(`storeJoinStepFormData${step}`))

/** They hold an ID card and a bank account. A logout removes them; this covers a login that follows none. */
const owner = userItem<string>('storeJoinStepFormOwner')

const userId = () => String(useUserStore().userInfo.userId ?? '')

export function removeDrafts() {
  [...drafts, owner].forEach(item => item.remove())
}

/** Drafts without an owner are older than that key. */
function removeOthersDrafts() {
  if (![undefined, userId()].includes(owner.get()))
    removeDrafts()
}

export function readDraft(step: StepNumber) {
  if (!userId())
    return
  removeOthersDrafts()
  const draft = drafts[step - 1].get()
  return typeof draft === 'object' ? draft : undefined
}

export function writeDraft(step: StepNumber, draft: Record<string, unknown>) {
  if (!userId()) // the login ended while the step was checked
    return
  removeOthersDrafts()
  owner.set(userId())
  drafts[step - 1].set(draft)
}
