import type { DeductionKind } from '@/common/api/beer'
import { computed, reactive, ref, watch } from 'vue'
import { getBeerPayInfo, jiujiao, jiuquan } from '@/common/api/beer'
import { useLoad } from '@/common/hooks/use-load'
import { decimal, isAmount } from '@/common/utils/money'
import { useAccounts } from '@/common/wallet/use-accounts'

/** What a draw costs with the deduction that is chosen. A price knows what it was asked for, and counts for that alone. */
export function useDrawPrice(orderId?: string) {
  const isDeducting = ref(true)
  const account = ref('')
  const hasChosen = ref(false)
  const kind = computed<DeductionKind>(() => !isDeducting.value ? 0 : account.value === jiuquan ? 2 : 1)
  const { accountOf, shownAmountOf, loadAccounts } = useAccounts()

  async function ask() {
    const type = kind.value
    const { data } = await getBeerPayInfo({ orderId, type })
    return data ? { ...data, type } : undefined
  }
  const { data: latest, load, page } = useLoad(ask, { when: 'asked' })

  // A deduction is only made from an account that the request names: without a proposal, from the one that was priced
  watch(latest, (price) => {
    account.value ||= price?.discountStrategy || (price?.type === 1 && decimal(price.discountMoney).gt(0) ? jiujiao : '')
  }, { flush: 'sync' })

  const current = computed(() => latest.value?.type === kind.value && isAmount(latest.value.payMoney) ? latest.value : undefined)

  function choose(choice: { isDeducting?: boolean, account?: string }) {
    isDeducting.value = choice.isDeducting ?? isDeducting.value
    account.value = choice.account ?? account.value
    hasChosen.value = true
    loadAccounts()
    load()
  }

  /** The cellar may have been emptied on another phone since. */
  async function priceAgain() {
    latest.value = await ask()
    return current.value?.payMoney
  }

  return reactive({
    page,
    load,
    isDeducting,
    account,
    choose,
    priceAgain,
    accountOf,
    shownAmountOf,
    /** For what is the same with any deduction. */
    draw: latest,
    /** The first price stays on screen when the server proposes the other account; that of a former choice does not. */
    shown: computed(() => hasChosen.value ? current.value : latest.value),
    discountStrategy: computed(() => (isDeducting.value && account.value) || undefined),
  })
}

export type DrawPrice = ReturnType<typeof useDrawPrice>
