import type { FormAnswer } from '@/common/api/forms'
import type { LayoutFormAnswers } from '@/common/api/layout-forms'
import type { Amount } from '@/common/utils/money'
import { ref, shallowRef } from 'vue'
import { browseLayoutForm, submitLayoutForm } from '@/common/api/layout-forms'
import { useSubmit } from '@/common/hooks/use-submit'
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
  const isChoosingMode = ref(false)
  let isHandedIn = false

  const payment = usePayment({
    list: '/pages/order/form/index?type=1',
    status: 'form',
    amount: () => priced.value?.price,
    request(fields) {
      isChoosingMode.value = false // it waits beneath the list of bank cards
      return submitLayoutForm({ ...fields, ...priced.value!.answers })
    },
    successUrl: () => 'systemPay/layoutForm/success',
    errorUrl: message => `systemPay/layoutForm/error?msg=${encodeURIComponent(message)}`,
  })

  const [submit, isSending] = useSubmit(async (list: FormAnswer[]) => {
    if (isHandedIn)
      return
    if (payment.isInDoubt)
      return payment.toList()
    if (payment.isPaying)
      return payment.resume()
    const answers = { subType: 1, formId, list } as const
    const price = (await browseLayoutForm(answers)).data?.subFormDto?.totalPrice
    if (decimal(price).gt(0)) {
      total.value = price
      priced.value = { answers, price }
      isChoosingMode.value = true
      return
    }
    await submitLayoutForm(answers)
    isHandedIn = true
    $toastAndBack($t('tools.submitSuccess'))
  }, { stays: true })

  return { total, payment, isChoosingMode, submit, isSending }
}
