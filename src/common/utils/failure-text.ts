import { $t } from '@/common/messages'

/** The error text of a failed load: the server's message for a refusal, else a network error. */
export function failureText(reason: unknown) {
  const { msg } = (reason ?? {}) as { msg?: unknown }
  return typeof msg === 'string' && msg ? msg : $t('app.lost')
}
