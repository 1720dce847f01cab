import { defineStore } from 'pinia'
import { ref } from 'vue'

/** The full address behind a link to another site; the page that shows it is opened with the address cut at its query. */
export const useLayoutStore = defineStore('layout', () => {
  const otherUrl = ref('')
  const setOtherUrl = (address: string) => void (otherUrl.value = address)
  return { otherUrl, setOtherUrl }
})
