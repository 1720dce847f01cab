import { $t } from '@/common/messages'

/**
 * The error text of a failed load: the server's message for a refusal, else a network error. Before the texts are loaded it is
 * a blank, and never empty, since a page takes that for "no failure"; `<LoadFailed>` has the network error in its place.
 */
export function failureText(reason: unknown) {
  const { msg } = (reason ?? {}) as { msg?: unknown }
  return typeof msg === 'string' && msg ? msg : $t('app.lost') || ' '
}
