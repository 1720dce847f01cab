import type { ReceivingAddress } from '@/common/api/address'
import { ref } from 'vue'
import { deleteAddress, setDefaultAddress } from '@/common/api/address'
import { tellFailure, useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { useUserStore } from '@/common/stores'
import { $showModal } from '@/common/utils/feedback'

/** The shopper's addresses, as the server has them. */
export function useAddressBook() {
  const addresses = ref<ReceivingAddress[]>([])
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  let asked = 0

  async function load() {
    const turn = ++asked
    if (state.value === 'failed')
      state.value = 'loading'
    try {
      const { data } = await useUserStore().getAddressList()
      if (turn !== asked)
        return
      addresses.value = data ?? []
      state.value = 'ready'
    }
    catch (reason) {
      if (turn !== asked)
        return
      if (state.value === 'ready')
        tellFailure(reason)
      else
        state.value = 'failed'
    }
  }

  /** The address that is about to become the default, or to go. */
  const changing = ref<ReceivingAddress['id']>()

  const [change] = useSubmit(async (id: ReceivingAddress['id'], send: typeof deleteAddress) => {
    changing.value = id
    try {
      await send(id)
      await load()
    }
    finally {
      changing.value = undefined
    }
  }, { stays: true })

  return {
    addresses,
    state,
    load,
    changing,
    makeDefault: ({ id, isDefaul }: ReceivingAddress) => Number(isDefaul) !== 1 && change(id, setDefaultAddress),
    remove: async ({ id }: ReceivingAddress) => await $showModal({ content: $t('user.是否删除地址') }) && change(id, deleteAddress),
  }
}
