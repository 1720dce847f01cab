import { computed, ref, watch } from 'vue'
import { getStoreChatLink, getStoreInfo } from '@/common/api/stores'
import { $goTo } from '@/common/navigation'
import { topPage } from '@/common/navigation/top-page'
import { openUrl } from '@/common/platform/other-apps'
import { settings } from '@/common/settings'
import { toastLost } from '@/common/utils/feedback'
import { dial } from '@/common/utils/permission'

interface Store { storeId?: string | number, storeName?: string }

const webUrl = /https?:\/\/[\w.]\S*/i

/** A build without a messaging server has no chat, and shows no button that leads to one. */
export const hasChat = !!settings.imSocketUrl

let isOpeningChat = false

/** Opens the chat with a store. `about` may name goods (`gId`) or an order line (`oId`) to offer as a card, and the store's type (`sT`). */
export async function openStoreChat({ storeId: sId = '', storeName }: Store, about: Record<string, unknown> = {}) {
  if (isOpeningChat)
    return
  isOpeningChat = true
  const opener = topPage()
  const link = await getStoreChatLink({ userThirdId: sId }).then(({ data }) => data, failure => void toastLost(failure))
  isOpeningChat = false
  if (link && topPage() === opener)
    $goTo('/pages/public/msg/detail', { ...about, sId, name: storeName ?? link.chat?.name, user: link.chatlinkid, bId: link.chat?.bizid })
}

/** Reaches a store's customer service: at its own URL or phone number, else in a chat, which is told what it is `about`. */
export function useCustomerService(store: () => Store, about: () => Record<string, unknown>) {
  const urlOrPhone = ref('')

  watch(() => store().storeId, async (id) => {
    urlOrPhone.value = ''
    if (!id)
      return
    const response = await getStoreInfo({ id }).catch(() => undefined)
    if (store().storeId === id)
      urlOrPhone.value = response?.data?.customerServiceUrl ?? ''
  }, { immediate: true })

  function contact() {
    const [url] = urlOrPhone.value.match(webUrl) ?? []
    if (url)
      openUrl(url)
    else if (urlOrPhone.value)
      dial(urlOrPhone.value)
    else
      openStoreChat(store(), about())
  }

  return { contact, canContact: computed(() => !!urlOrPhone.value || hasChat) }
}
