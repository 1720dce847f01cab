import { defineStore } from 'pinia'
import { ref } from 'vue'

/** The full URL behind a link to another site; the page that shows it is opened with the URL cut at its query. */
export const useLayoutStore = defineStore('layout', () => {
  const otherUrl = ref('')
  const setOtherUrl = (url: string) => void (otherUrl.value = url)

  /** It belongs to one opening of the web page: a later link with the same path must not get its query. */
  function takeOtherUrl() {
    const url = otherUrl.value
    otherUrl.value = ''
    return url
  }

  return { otherUrl, setOtherUrl, takeOtherUrl }
})
