import type { Ref } from 'vue'
import type { ReceivingAddress } from '@/common/api/address'
import { onShow } from '@dcloudio/uni-app'
import { shallowRef, watch } from 'vue'
import { useUserStore } from '@/common/stores'
import { isCode } from '@/common/utils/code'
import { recordsOf } from '@/common/utils/records'
import { useLoad } from './use-load'

/** Reads a chosen address again: in their address book, users may have changed or deleted it. Resolves with whether they have. */
export async function refreshAddress(address: Ref<ReceivingAddress | undefined>) {
  const known = address.value
  const response = known && await useUserStore().getAddressList().catch(() => undefined)
  if (!response || address.value !== known)
    return false
  const now = recordsOf(response.data).find(({ id }) => id === known.id)
  if (JSON.stringify(now) === JSON.stringify(known))
    return false
  address.value = now
  return true
}

/**
 * An address that the user may choose. It becomes their default one, unless they have chosen before that is known. Until then
 * nobody can say that there is none: `<LoadState v-bind="addresses">` stands in its place.
 */
export function useDefaultAddress() {
  const address = shallowRef<ReceivingAddress>()
  const { data: known, page: addresses } = useLoad(async () => recordsOf((await useUserStore().getAddressList()).data))
  watch(known, list => address.value ??= list?.find(({ isDefaul }) => isCode(isDefaul, 1)))
  onShow(() => refreshAddress(address))
  return { address, addresses }
}
