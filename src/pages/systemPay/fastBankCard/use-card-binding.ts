import { computed, reactive, ref } from 'vue'
import { applyQuickPayCard, confirmQuickPayCard } from '@/common/api/quick-pay-cards'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $toastAndBack } from '@/common/navigation'
import { $toastApp } from '@/common/utils/feedback'
import { applicationOf, emptyForm, missing } from './card-form'

/** Binds a card in two steps: the bank sends a code, and the code binds the card. */
export function useCardBinding(payId: () => string) {
  const form = reactive(emptyForm())
  const validCode = ref('')
  /** What the bank is told. A code is good for as long as this reads the same. */
  const card = computed(() => JSON.stringify(applicationOf(form, payId())))
  let started = { card: '', bindCardId: '' }

  /** Gives false when no code was sent. */
  async function askForCode() {
    const asked = card.value
    const { data } = await applyQuickPayCard(applicationOf(form, payId()))
    if (data?.status === 'DOING') {
      started = { card: asked, bindCardId: data.bindCardId }
      return $toastApp(data.desc)
    }
    $toastApp($t(data?.status === 'SUCCESS' ? 'payment.boundAlready' : 'payment.codeNotSent'))
    return false
  }

  function sendCode() {
    const prompt = missing(form, 'code')
    if (!prompt)
      return askForCode()
    $toastApp($t(prompt))
    return false
  }

  const [confirm, isBinding] = useSubmit(async () => {
    const { data } = await confirmQuickPayCard({ bindCardId: started.bindCardId, smsCode: validCode.value })
    if (data?.status === 'SUCCESS')
      $toastAndBack($t('payment.bound'))
    else
      $toastApp(data?.desc)
  })

  function bind() {
    const prompt = missing(form, 'binding') ?? (started.card !== card.value ? 'payment.codeFirst' : !validCode.value ? 'public.请输入验证码' : '')
    return prompt ? $toastApp($t(prompt)) : confirm()
  }

  return { form, card, validCode, sendCode, bind, isBinding }
}
