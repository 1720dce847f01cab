import { $t } from '@/common/messages'

/** Why there is nothing to show: the server's own words for a refusal, else the network. */
export function failureText(reason: unknown) {
  const { msg } = (reason ?? {}) as { msg?: unknown }
  return typeof msg === 'string' && msg ? msg : $t('app.lost')
}
