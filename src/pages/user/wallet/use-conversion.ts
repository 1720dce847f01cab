/*
 * Loads the rules by which an account's money can be converted, keeps the choice of one, and
 * builds the request from it. The chosen rule names the target account and also drives the offer
 * of a deduction and the figures. A success goes to the result page in place of the form, while a
 * refusal opens that page with the server's message.
 */
import type { AccountConvertRule } from '@/common/api/wallet'
import { computed, ref, watch } from 'vue'
import { convertAccount, getAccountConvertRule } from '@/common/api/wallet'
import { useLoad } from '@/common/hooks/use-load'
import { $goRedirectTo, $goTo } from '@/common/navigation'
import { useMoneyForm } from '@/common/payment/use-money-form'
import { readAmount } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'
import { noFee, offersDeduction, transferFigures } from '@/common/wallet/fees'
import { recordsPage } from '@/common/wallet/use-accounts'

const resultPage = '/pages/user/wallet/currencyStatus'

/** Money of one account on its way into another of the same user. */
export function useConversion(strategy: string) {
  const { data: response, page: terms } = useLoad(() => getAccountConvertRule(strategy))
  const rules = computed(() => recordsOf(response.value?.rule))
  const ruleId = ref<number | string>()
  watch(rules, ([first]) => ruleId.value = first?.id)
  const chosen = computed(() => rules.value.find(({ id }) => id === ruleId.value))
  // Undefined until an answer is there; after that the chosen rule, or noFee when the answer
  // offers none to choose.
  const rule = computed((): Partial<AccountConvertRule> | undefined => chosen.value ?? (response.value && noFee))

  const money = ref('')
  const useDeduct = ref(false)
  const canDeduct = computed(() => offersDeduction(rule.value))
  // Switches the deduction off whenever the offer comes or goes, so a choice made under one rule
  // doesn't return unasked under another.
  watch(canDeduct, () => useDeduct.value = false)

  const conversion = useMoneyForm({
    list: recordsPage(strategy),
    account: () => strategy,
    checks: () => [[chosen.value, 'user.请选择到账账户'], [readAmount(money.value), 'user.请输入转换额度']],
    // Relies on the checks having passed: without a chosen rule there is no target to read.
    fields: () => ({
      strategy,
      money: readAmount(money.value)!,
      target: chosen.value!.targetStrategy,
      deduct: canDeduct.value && useDeduct.value ? 1 as const : 0 as const,
    }),
    request: (fields, payword) => convertAccount({ ...fields, payword }),
    onDone: ({ arrivalStrategy, arrivalMoney, arrivalTime }) =>
      $goRedirectTo(resultPage, { type: 1, account: arrivalStrategy, money: arrivalMoney, time: arrivalTime }),
    onRefused: msg => $goTo(resultPage, { type: 3, msg }),
  })

  const figures = computed(() => transferFigures(money.value, rule.value, useDeduct.value))
  return { terms, rules, ruleId, rule, money, canDeduct, useDeduct, figures, conversion }
}
