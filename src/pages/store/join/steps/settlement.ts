import type { Step, StepContext } from './step'
import { reactive, toRef, watch } from 'vue'
import { newSlice } from '@/common/api/store-join-forms'
import { asked, rowsFor } from '../rows'
import { accountBlock } from './account-block'

const accountTypes = [{ id: 1, name: 'store.newJoinFormLabel13' }, { id: 2, name: 'store.newJoinFormLabel14' }]
const settlementTypes = [{ id: 1, name: 'common.yes' }]

/** The account that the provider pays into, and for some merchants a standby one. */
export function newFormThreeChildFour(context: StepContext): Step {
  const form = reactive(newSlice.settlement())
  const isPerson = () => context.merchantType === '1'

  function resetTypes() {
    form.settAccountType = form.settlementType = isPerson() ? 2 : 1
  }
  watch(() => context.merchantType, resetTypes, { immediate: true, flush: 'sync' })

  function cards() {
    const hasCard = form.settAccountType === 2
    const hasStandby = form.settlementType === 2 || (context.merchantType === '3' && hasCard)
    const phone = rowsFor(form).input('accountPhone', 'user.手机号', 'user.请输入银行预留手机号码', { keyboard: 'tel' })
    const main = asked(
      !isPerson() && { kind: 'select', label: 'store.newJoinFormLabel15', model: toRef(form, 'settAccountType'), options: accountTypes },
      !isPerson() && { kind: 'select', label: 'store.newJoinFormLabel16', model: toRef(form, 'settlementType'), options: settlementTypes },
      ...accountBlock(form, 'settAccount', { phone, hasCard }),
    )
    return hasStandby ? [main, accountBlock(form, 'companyAccount', { hasCard })] : [main]
  }

  return { number: 4, form, cards, onRefill: () => isPerson() && resetTypes() }
}
