import { computed, ref, watch } from 'vue'
import { getStoreChatLink, getStoreInfo } from '@/common/api/stores'
import { $goTo } from '@/common/navigation'
import { hasPage } from '@/common/navigation/known-pages'
import { openUrl } from '@/common/platform/other-apps'
import { makePhoneCallWithPermission } from '@/common/utils/permission'

interface Store { storeId?: string | number, storeName?: string }

const chatPage = '/pages/public/msg/detail'
const webAddress = /https?:\/\/[\w.]\S*/i

/** Reaches whoever answers for a store: at its own address or telephone, else in a chat, which is told what it is `about`. */
export function useCustomerService(store: () => Store, about: () => Record<string, unknown>) {
  const address = ref('')

  watch(() => store().storeId, async (id) => {
    address.value = ''
    if (!id)
      return
    const answer = await getStoreInfo({ id }).catch(() => undefined)
    if (store().storeId === id)
      address.value = answer?.data?.customerServiceUrl ?? ''
  }, { immediate: true })

  async function chat() {
    const { storeId: sId = '', storeName: name } = store()
    const answer = await getStoreChatLink({ userThirdId: sId }).catch(() => undefined)
    if (answer?.data)
      $goTo(chatPage, { ...about(), sId, name, user: answer.data.chatlinkid, bId: answer.data.chat?.bizid })
  }

  function contact() {
    const [url] = address.value.match(webAddress) ?? []
    if (url)
      openUrl(url)
    else if (address.value)
      makePhoneCallWithPermission({ phoneNumber: address.value }).catch(() => {})
    else
      chat()
  }

  return { contact, canContact: computed(() => !!address.value || hasPage(chatPage)) }
}
