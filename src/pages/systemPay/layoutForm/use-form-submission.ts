import type { FormAnswer } from '@/common/api/forms'
import type { LayoutFormAnswers } from '@/common/api/layout-forms'
import type { Amount } from '@/common/utils/money'
import { ref, shallowRef } from 'vue'
import { browseLayoutForm, submitLayoutForm } from '@/common/api/layout-forms'
import { $t } from '@/common/messages'
import { $toastAndBack } from '@/common/navigation'
import { usePayment } from '@/common/payment'
import { decimal } from '@/common/utils/money'

/** Has the server price the answers to a form. What is free is handed in at once; anything else with its payment. */
export function useFormSubmission(formId: string) {
  /** The renderer's estimate, until the server has named its price. */
  const total = ref<Amount>(0)
  /** What is paid for: the answers as they were priced. */
  const priced = shallowRef<{ answers: LayoutFormAnswers, price: Amount }>()
  const isHandedIn = ref(false)

  async function priceOf(answers: LayoutFormAnswers) {
    const price = (await browseLayoutForm(answers)).data?.subFormDto?.totalPrice
    priced.value = { answers, price }
    if (decimal(price).gt(0))
      total.value = price
    return price
  }

  const payment = usePayment({
    list: '/pages/order/form/index?type=1',
    status: 'form',
    amount: () => priced.value?.price,
    price: () => priceOf(priced.value!.answers),
    request: fields => submitLayoutForm({ ...fields, ...priced.value!.answers }),
    successUrl: () => 'systemPay/layoutForm/success',
    errorUrl: message => `systemPay/layoutForm/error?msg=${encodeURIComponent(message)}`,
  })

  async function submit(list: FormAnswer[]) {
    if (isHandedIn.value)
      return
    const answers = { subType: 1, formId, list } as const
    if (decimal(await priceOf(answers)).gt(0))
      return payment.choose()
    await submitLayoutForm(answers)
    isHandedIn.value = true
    $toastAndBack($t('tools.submitSuccess'))
  }

  return { total, payment, isHandedIn, submit }
}
