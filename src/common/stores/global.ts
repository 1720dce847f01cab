import { defineStore } from 'pinia'
import { ref } from 'vue'

interface SiteSettings {
  /** The currency sign before amounts. */
  unitEn: string
  countryCode: string
  /** Where relative paths of files begin. */
  host?: string
}

const storageKey = 'app_global_variable'

export const useGlobalStore = defineStore('global', () => {
  const global = ref<SiteSettings>(uni.getStorageSync(storageKey) || { unitEn: '', countryCode: '', host: '' })

  function setGlobal(changed: Partial<SiteSettings>) {
    global.value = { ...global.value, ...changed }
    uni.setStorageSync(storageKey, global.value)
  }

  return { global, setGlobal }
})
