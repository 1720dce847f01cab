import type { Ref } from 'vue'
import type { ReceivingAddress } from '@/common/api/address'
import { onShow } from '@dcloudio/uni-app'
import { shallowRef } from 'vue'
import { useUserStore } from '@/common/stores'
import { isCode } from '@/common/utils/code'
import { recordsOf } from '@/common/utils/records'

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

/** An address that the user may choose. It becomes their default one, unless they have chosen before that is known. */
export function useDefaultAddress() {
  const address = shallowRef<ReceivingAddress>()
  useUserStore().getAddressList().then(({ data }) => address.value ??= recordsOf(data).find(({ isDefaul }) => isCode(isDefaul, 1)), () => {})
  onShow(() => refreshAddress(address))
  return address
}
