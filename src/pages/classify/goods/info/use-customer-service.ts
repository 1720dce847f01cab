import type { Goods } from '@/common/api/goods'
import { ref, watch } from 'vue'
import { getStoreChatLink, getStoreInfo } from '@/common/api/stores'
import { openUrl } from '@/common/utils/app'
import { $goTo } from '@/common/utils/navigation'
import { makePhoneCallWithPermission } from '@/common/utils/permission'

const webAddress = /https?:\/\/[\w.]\S*/i

/** Reaches whoever answers for the goods: the store's own address or telephone, else a chat with the store. */
export function useCustomerService(goods: () => Goods) {
  const address = ref('')

  watch(() => goods().storeId, async (id) => {
    address.value = ''
    if (!id)
      return
    const answer = await getStoreInfo({ id }).catch(() => undefined)
    if (goods().storeId === id)
      address.value = answer?.data?.customerServiceUrl ?? ''
  }, { immediate: true })

  async function chat() {
    const { id: gId, storeId: sId = '', storeName: name } = goods()
    const answer = await getStoreChatLink({ userThirdId: sId }).catch(() => undefined)
    if (answer?.data)
      $goTo('/pages/public/msg/detail', { gId, sId, name, user: answer.data.chatlinkid, bId: answer.data.chat?.bizid })
  }

  return function contact() {
    const [url] = address.value.match(webAddress) ?? []
    if (url)
      openUrl(url)
    else if (address.value)
      makePhoneCallWithPermission({ phoneNumber: address.value }).catch(() => {})
    else
      chat()
  }
}
