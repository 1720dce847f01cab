import { defineStore } from 'pinia'
import { ref } from 'vue'
import { deviceItem } from '@/common/storage'

interface SiteSettings {
  /** The currency sign before amounts. */
  unitEn: string
  countryCode: string
  /** Base URL of relative file paths. */
  host?: string
}

const storedSettings = deviceItem<SiteSettings>('app_global_variable')

export const useGlobalStore = defineStore('global', () => {
  const global = ref<SiteSettings>(storedSettings.get() || { unitEn: '', countryCode: '', host: '' })

  function setGlobal(changed: Partial<SiteSettings>) {
    global.value = { ...global.value, ...changed }
    storedSettings.set(global.value)
  }

  return { global, setGlobal }
})
