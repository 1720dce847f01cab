import type { ReceivingAddress } from '@/common/api/address'
import { shallowRef } from 'vue'
import { useUserStore } from '@/common/stores'
import { isCode } from '@/common/utils/code'
import { recordsOf } from '@/common/utils/records'

/** An address that the user may choose. It becomes their default one, unless they have chosen before that is known. */
export function useDefaultAddress() {
  const address = shallowRef<ReceivingAddress>()
  useUserStore().getAddressList().then(({ data }) => address.value ??= recordsOf(data).find(({ isDefaul }) => isCode(isDefaul, 1)), () => {})
  return address
}
