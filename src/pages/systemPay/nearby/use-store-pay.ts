import type { PayResponse } from '@/common/api/pay'
import { onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { getNearbyStoreDetail } from '@/common/api/nearby'
import { getStorePayResult } from '@/common/api/pay'
import { getStoreOwner, payStore } from '@/common/api/store-pay'
import { useRecord } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { $back, $goLogin, $goRedirectTo } from '@/common/navigation'
import { topPage } from '@/common/navigation/top-page'
import { usePayment } from '@/common/payment'
import { stored } from '@/common/storage'
import { useUserStore } from '@/common/stores'
import { passes } from '@/common/utils/checks'
import { $showModal, $toastApp } from '@/common/utils/feedback'
import { readAmount } from '@/common/utils/money'
import { withQuery } from '@/common/utils/query'

const mostMoney = 50_000

/** A sum that the user types and pays to a store, without an order. */
export function useStorePay(storeId: string) {
  const user = useUserStore()
  const { record: store, load: loadStore } = useRecord(() => getNearbyStoreDetail(storeId), { when: storeId ? 'shown' : 'asked' })
  const typed = ref('')
  const amount = computed(() => readAmount(typed.value))
  const isChoosing = ref(false)

  onShow(() => {
    if (!user.isLogin && !user.isGuest())
      user.getUserInfo().catch(() => {})
    // Whoever registers after scanning a store's code was invited by its owner
    if (storeId)
      getStoreOwner({ storeId }).then(({ data }) => data?.storeSalt && stored.userSalt.set(data.storeSalt), () => {})
  })

  /** The payment as it was sent, for its result pages. */
  let sent = { mode: '', money: '', id: '' }
  /** Taken at the tap: when the request is sent, the list of bank cards may still lie on top. */
  let page: unknown
  const resultPath = (result: 'success' | 'error', fields: object) => withQuery(`nearby/order/${result}`, { name: store.value?.name, ...fields })

  async function complete(result?: PayResponse | { noPay: true }) {
    typed.value = ''
    if (!result)
      return
    // The money has moved, whatever becomes of this request
    uni.showLoading({ title: 'loading...', mask: true })
    const status = 'noPay' in result ? await getStorePayResult(sent.id).catch(() => undefined) : result
    uni.hideLoading()
    if (topPage() === page)
      $goRedirectTo(`/pages/${resultPath('success', { ...sent, money: status?.data?.payMoney ?? sent.money })}`)
    else
      $toastApp($t('order.支付成功'))
  }

  const payment = usePayment({
    status: 'store',
    list: '/pages/nearby/payDetail',
    listButton: 'payment.viewRecords',
    subject: () => `store ${storeId}`,
    amount: () => amount.value,
    async request(pay, mode) {
      const money = amount.value!
      isChoosing.value = false // it waits beneath the list of bank cards
      const response = await payStore(storeId, { ...pay, money })
      sent = { mode: mode.name, money, id: response.paycode ?? '' }
      return response
    },
    successUrl: () => resultPath('success', sent),
    errorUrl: msg => resultPath('error', { mode: sent.mode, msg }),
    callBack: complete,
  })

  async function confirm() {
    page = topPage()
    if (payment.isPaying)
      return payment.resume()
    if (payment.isInDoubt)
      return payment.toList()
    if (!typed.value)
      return await $showModal({ content: $t('nearby.buyTips'), cancelText: $t('nearby.取消买单') }) || $back()
    if (!passes([[storeId, 'nearby.noStore'], [amount.value, 'nearby.badAmount'], [Number(amount.value) <= mostMoney, '单笔消费金额不得超过5万！']]))
      return
    if (user.isGuest())
      return $goLogin()
    if (!store.value) // it failed to load, and without it none of the user's accounts would be offered
      await loadStore()
    isChoosing.value = true
  }

  return { store, typed, amount, isChoosing, payment, confirm }
}
