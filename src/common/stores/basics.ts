import type { CustomerBasics } from '@/common/api/system'
import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { getBasicsCustomer } from '@/common/api/system'
import { askAgainOnline } from '@/common/utils/ask-again'
import { recordsOf } from '@/common/utils/records'

/** What the shop lets its customers do, and what they agree to. */
export const useBasicsStore = defineStore('basics', () => {
  const basicsSetting = ref<CustomerBasics>({ agreements: [], customerInfos: [], registerModel: '', registerType: '' })

  const getBasicsSetting = askAgainOnline(async () => {
    const { data } = await getBasicsCustomer()
    basicsSetting.value = data ?? basicsSetting.value
    return basicsSetting.value
  })

  return {
    getBasicsSetting,
    agreement: computed(() => recordsOf(basicsSetting.value.agreements)),
    /** Registration asks for an invite code. */
    hasInvitation: computed(() => (basicsSetting.value.registerType ?? '').split(',').includes('salt')),
    registerModel: computed(() => basicsSetting.value.registerModel?.split(',') ?? []),
  }
})
