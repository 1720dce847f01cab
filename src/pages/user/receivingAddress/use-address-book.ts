import type { ReceivingAddress } from '@/common/api/address'
import { computed, ref } from 'vue'
import { deleteAddress, setDefaultAddress } from '@/common/api/address'
import { useLoad } from '@/common/hooks/use-load'
import { tellFailure, useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { useUserStore } from '@/common/stores'
import { isCode } from '@/common/utils/code'
import { $showModal } from '@/common/utils/feedback'

/** The shopper's addresses, as the server has them. */
export function useAddressBook() {
  const { data: addresses, page, load } = useLoad(async (): Promise<ReceivingAddress[]> => {
    const { data } = await useUserStore().getAddressList().catch((reason) => {
      if (page.value.state === 'ready') // the addresses stay on screen, though they may have changed
        tellFailure(reason)
      throw reason
    })
    return data ?? []
  }, { when: 'shown' })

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
    addresses: computed(() => addresses.value ?? []),
    page,
    changing,
    makeDefault: ({ id, isDefaul }: ReceivingAddress) => !isCode(isDefaul, 1) && change(id, setDefaultAddress),
    remove: async ({ id }: ReceivingAddress) => await $showModal({ content: $t('user.是否删除地址') }) && change(id, deleteAddress),
  }
}
