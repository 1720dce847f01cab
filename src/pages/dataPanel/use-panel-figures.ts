import type { AccountTurnover, PanelDays, PlatformNewCount, PlatformProfit, PlatformTurnover } from '@/common/api/data-panel'
import { onScopeDispose, ref, shallowReactive } from 'vue'
import { getPlatformAccountDetail, getPlatformNewCount, getPlatformPayData, getPlatformProfitData } from '@/common/api/data-panel'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { showResponseMessage } from '@/common/request/interceptors'
import { useDictionaryStore } from '@/common/stores/dictionaries'
import { codeOf, isCode } from '@/common/utils/code'
import { failureText } from '@/common/utils/failure-text'
import { latestOnly } from '@/common/utils/latest-only'

const categoryDictionary = 'h_transaction_type'

interface PanelFigures { newcomers?: PlatformNewCount, profit?: PlatformProfit, accounts?: AccountTurnover[], turnover?: PlatformTurnover }

const requests = { newcomers: getPlatformNewCount, profit: getPlatformProfitData, accounts: getPlatformAccountDetail, turnover: getPlatformPayData }
const parts = Object.keys(requests) as (keyof PanelFigures)[]

interface Refusal { code?: number, msg?: string }

/** The server has no code of its own for a session that is over, and a busy one refuses everything, too: only the text tells. */
const asksForLogin = ({ code, msg = '' }: Refusal) => isCode(code, 401, 403) || /登[录錄]|log ?in/i.test(msg)

/** The platform's figures for some days. Each part stands or fails alone, and none is ever that of other days. */
export function usePanelFigures(onSessionOver: () => void) {
  const dictionaries = useDictionaryStore()
  const days = ref<PanelDays>({ startTime: '', endTime: '' })
  const figures = shallowReactive<PanelFigures>({})
  /** Why some figures are missing. */
  const failure = ref('')
  const nextRequest = latestOnly()
  const retryOnReturn = useRetryOnReturn(() => !!failure.value, open)
  // A late refusal must not end the session of a later login
  onScopeDispose(nextRequest)

  async function load(chosen = days.value) {
    const isLatest = nextRequest()
    if (chosen.startTime !== days.value.startTime || chosen.endTime !== days.value.endTime)
      parts.forEach(part => delete figures[part])
    days.value = chosen
    failure.value = ''
    dictionaries.load(categoryDictionary).catch(() => {}) // in case it failed at the opening
    const shownMessages = new Set<string>()
    await Promise.all(parts.map(part => requests[part](chosen).then(
      ({ data }) => isLatest() && Object.assign(figures, { [part]: data }),
      (reason: Refusal = {}) => {
        if (!isLatest())
          return
        failure.value = failureText(reason)
        retryOnReturn(reason)
        if (reason.msg && !shownMessages.has(reason.msg))
          showResponseMessage(reason.msg)
        shownMessages.add(reason.msg ?? '')
        if (asksForLogin(reason))
          onSessionOver()
      },
    )))
  }

  /** The names of the categories come first, so that no figure appears without its label. */
  async function open() {
    const isLatest = nextRequest()
    failure.value = ''
    try {
      await dictionaries.load(categoryDictionary)
    }
    catch (reason) {
      failure.value = failureText(reason)
      return retryOnReturn(reason)
    }
    if (isLatest())
      await load()
  }

  const categoryOf = ({ typeid }: AccountTurnover) =>
    dictionaries.itemsOf(categoryDictionary).find(({ dictValue }) => codeOf(dictValue) === codeOf(typeid))?.dictLabel ?? ''

  return { days, figures, failure, open, load, categoryOf }
}
