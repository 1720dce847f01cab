import type { SendOnceOptions } from './use-send-once'
import type { Check } from '@/common/utils/checks'
import { computed, onScopeDispose, reactive, shallowRef } from 'vue'
import { successCodes } from '@/common/constants'
import { useLeaving } from '@/common/hooks/use-leaving'
import { $goTo } from '@/common/navigation'
import { useUserStore } from '@/common/stores/user'
import { passes } from '@/common/utils/checks'
import { isSet } from '@/common/utils/code'
import { $toastApp } from '@/common/utils/feedback'
import { useSendOnce } from './use-send-once'

interface MoneyFormOptions<Fields, Answer> extends SendOnceOptions {
  /** Run in order; the first that fails is shown. */
  checks?: () => Check[]
  /** What is to be sent, read at the tap: whatever is typed afterwards does not change it. */
  fields: () => Fields
  request: (fields: Fields, payword: string) => Promise<Answer>
  /** What the sheet for the pay password names: how much goes, and to whom. */
  summary?: (fields: Fields) => { payMoney: number | string, payee?: string }
  /** false: the operation takes no pay password. */
  password?: boolean
  /** The accounts are being read again by then. Not called once the user has left the page. */
  onDone: (answer: Answer, fields: Fields) => unknown
  /** The client has already shown the server's message, unless the operation says otherwise. */
  onRefused?: (message: string) => unknown
}

/**
 * A form that moves money between accounts: ordered checks, the pay password, one request.
 *
 * ```vue
 * <PasswordPopup v-bind="transfer.passwordPopup" />
 * <app-button :loading="transfer.isBusy" @click="transfer.submit">
 * ```
 */
export function useMoneyForm<Fields, Answer extends { code: number, msg: string, ok?: boolean }>(options: MoneyFormOptions<Fields, Answer>) {
  const { checks, fields, request, summary, password = true, onDone, onRefused } = options
  const user = useUserStore()
  const { send, toList, isSending, isInDoubt } = useSendOnce({ listButton: 'payment.viewRecords', ...options })
  /** The fields that wait for the password. */
  const held = shallowRef<{ fields: Fields }>()
  const { isLeaving, leave } = useLeaving()
  let isGone = false
  onScopeDispose(() => isGone = true)

  /** A success has the usual code, or says `ok` in place of it. */
  async function ask(sent: Fields, payword: string) {
    const answer = await request(sent, payword)
    return answer.ok ? { ...answer, code: successCodes[0] } : answer
  }

  async function sendWith(sent: Fields, payword: string) {
    const outcome = await send(() => ask(sent, payword))
    if (outcome.state === 'done') {
      leave()
      return isGone ? outcome.answer.msg && $toastApp(outcome.answer.msg) : onDone(outcome.answer, sent)
    }
    if (outcome.state === 'refused' && !isGone)
      return onRefused?.(outcome.message)
  }

  async function submit() {
    if (isSending.value || isLeaving())
      return
    if (isInDoubt.value)
      return toList()
    if (!passes(checks?.() ?? []))
      return
    if (!password)
      await sendWith(fields(), '')
    else if (user.isLogin && !isSet(user.userInfo.isPayword))
      $goTo('/pages/public/setting/pay-pwd', { type: 1 })
    else
      held.value = { fields: fields() }
  }

  async function confirm(payword: string) {
    const waiting = held.value
    held.value = undefined
    if (waiting)
      await sendWith(waiting.fields, payword)
  }

  return reactive({
    submit,
    isBusy: isSending,
    passwordPopup: computed(() => ({
      ...held.value && summary?.(held.value.fields),
      plain: true,
      show: !!held.value,
      onConfirm: confirm,
      onClose: () => void (held.value = undefined),
    })),
  })
}
