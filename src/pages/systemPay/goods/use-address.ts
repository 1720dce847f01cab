import type { Ref } from 'vue'
import type { ReceivingAddress } from '@/common/api/address'
import { ref } from 'vue'
import { useAskOrBack } from '@/common/hooks/use-ask-or-back'
import { refreshAddress } from '@/common/hooks/use-default-address'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { useUserStore } from '@/common/stores'
import { isCode } from '@/common/utils/code'
import { recordsOf } from '@/common/utils/records'

interface Options {
  /** The shopper has taken another address. */
  changed: () => void
  /** Has the shopper choose one; from their list when absent. */
  choose?: () => void
}

interface Wanted { wantedId?: string, orFirst?: boolean }

/** Where the order goes. */
export function useAddress(address: Ref<ReceivingAddress | undefined>, { changed, ...options }: Options) {
  const state = ref<'loading' | 'ready' | 'none' | 'failed'>('loading')
  const askOrBack = useAskOrBack()
  let wanted: Wanted = {}
  const retryOnReturn = useRetryOnReturn(() => state.value === 'failed', () => load(wanted).then(changed))

  /** Takes the wanted address, else the default one, else the first unless that would be a guess too many. */
  async function load(asked: Wanted = {}) {
    const { wantedId, orFirst = true } = wanted = asked
    try {
      const known = recordsOf((await useUserStore().getAddressList()).data)
      address.value = known.find(({ id }) => String(id) === wantedId) ?? known.find(({ isDefaul }) => isCode(isDefaul, 1)) ?? (orFirst ? known[0] : undefined)
      state.value = address.value ? 'ready' : 'none'
    }
    catch (reason) {
      state.value = 'failed'
      retryOnReturn(reason)
    }
  }

  function take(chosen: ReceivingAddress) {
    address.value = chosen
    state.value = 'ready'
    changed()
  }

  async function refresh() {
    if (!await refreshAddress(address))
      return
    state.value = address.value ? 'ready' : 'none'
    changed()
  }

  const choose = options.choose ?? (() => $goTo('/pages/user/receivingAddress/index', { type: 1 }, { selectAddress: take }))

  async function askToAdd() {
    if (await askOrBack({ content: $t('classify.请先添加收货地址'), confirmText: $t('classify.去添加') }))
      choose()
  }

  return { state, load, refresh, take, choose, askToAdd }
}
