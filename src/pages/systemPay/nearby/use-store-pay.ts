import { onShow } from '@dcloudio/uni-app'
import { computed, ref, watch } from 'vue'
import { getNearbyStoreDetail } from '@/common/api/nearby'
import { getStoreOwner, payStore } from '@/common/api/store-pay'
import { useAskOrBack } from '@/common/hooks/use-ask-or-back'
import { useRecord } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { $goLogin } from '@/common/navigation'
import { usePayment } from '@/common/payment'
import { stored } from '@/common/storage'
import { useUserStore } from '@/common/stores'
import { passes } from '@/common/utils/checks'
import { formatDate } from '@/common/utils/date'
import { readAmount } from '@/common/utils/money'
import { withQuery } from '@/common/utils/query'

const mostMoney = 50_000

/** A sum that the user types and pays to a store, without an order. */
export function useStorePay(storeId: string) {
  const user = useUserStore()
  const askOrBack = useAskOrBack()
  const { record: store, load: loadStore } = useRecord(() => getNearbyStoreDetail(storeId), { when: storeId ? 'shown' : 'asked' })
  const typed = ref('')
  const amount = computed(() => readAmount(typed.value))

  onShow(() => {
    if (!user.isLogin && !user.isGuest())
      user.getUserInfo().catch(() => {})
  })

  // Whoever registers after scanning a store's code was invited by its owner
  const { record: owner } = useRecord(() => getStoreOwner({ storeId }), { when: storeId ? 'shown' : 'asked' })
  watch(owner, owner => owner?.storeSalt && stored.userSalt.set(owner.storeSalt))

  let modeName = ''

  const payment = usePayment({
    status: 'store',
    list: '/pages/nearby/payDetail',
    listButton: 'payment.viewRecords',
    // Another amount is another bill, and so is one of another day
    paysFor: () => ({ subject: `store ${storeId} ${formatDate(new Date(), 'yyyy-mm-dd')} ${amount.value}` }),
    amount: () => amount.value,
    request(pay, mode) {
      modeName = mode.name
      return payStore(storeId, { ...pay, money: amount.value! })
    },
    successUrl: id => withQuery('nearby/order/success', {
      id,
      money: amount.value,
      mode: modeName,
      name: store.value?.name,
      time: formatDate(new Date(), 'yyyy-mm-dd hh:MM:ss'),
    }),
    errorUrl: msg => withQuery('nearby/order/error', { name: store.value?.name, mode: modeName, msg }),
  })

  const confirm = () => payment.onTap(async () => {
    if (!typed.value)
      return askOrBack({ content: $t('nearby.buyTips'), cancelText: $t('nearby.取消买单') })
    if (!passes([[storeId, 'nearby.noStore'], [amount.value, 'nearby.badAmount'], [Number(amount.value) <= mostMoney, '单笔消费金额不得超过5万！']]))
      return
    if (user.isGuest())
      return $goLogin()
    if (!store.value) // it failed to load, and without it none of the user's accounts would be offered
      await loadStore()
    payment.choose()
  })

  return { store, typed, amount, payment, confirm }
}
