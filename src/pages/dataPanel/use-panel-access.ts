import { onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { loginDataPanel } from '@/common/api/data-panel'
import { stored, userItem } from '@/common/storage'

/** Only says which view to begin with: the server decides, by the session's cookie. */
const hasLoggedIn = userItem<1>('isLoginDataPanel')

/** The panel's own login. It ends with the user's login to the shop, and with the server's session. */
export function usePanelAccess() {
  const isOpen = ref(!!hasLoggedIn.get())
  // The user may have been logged out while another page lay above this one
  onShow(() => void (isOpen.value = !!hasLoggedIn.get()))

  async function logIn(account: { username: string, password: string }) {
    const token = stored.token.get()
    await loginDataPanel(account)
    if (stored.token.get() !== token) // logged out meanwhile: it must not pass to the next user
      return
    hasLoggedIn.set(1)
    isOpen.value = true
  }

  function end() {
    hasLoggedIn.remove()
    isOpen.value = false
  }

  return { isOpen, logIn, end }
}
