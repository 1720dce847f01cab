import type { CountryArea, UserInfo, WalletAccount } from '@/common/api/user'
import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { getCustomerAddresses } from '@/common/api/address'
import * as api from '@/common/api/user'
import { cookieJar } from '@/common/request'
import { skipToast } from '@/common/request/interceptors'
import { bringUserStorageBack, deviceItem, leftBehind, putUserStorageAway, stored } from '@/common/storage'
import { askAgainOnline } from '@/common/utils/ask-again'
import { emitChat } from '@/common/utils/IM/session'
import { latestOnly } from '@/common/utils/latest-only'
import { recordsOf } from '@/common/utils/records'
import { useShoppingCartStore } from './shoppingCart'

const nobody: UserInfo = { userId: '', nickname: '', phone: '', photo: '' }
const noOrders = [0, 0, 0, 0, 0]

/** The logged-in shopper, or nobody. */
export const useUserStore = defineStore('user', () => {
  const isLogin = ref(false)
  const userInfo = ref<UserInfo>(stored.userInfo.get() || nobody)
  /** To pay, to ship, to receive, to review, refunds. */
  const orderCount = ref(noOrders)
  const accountList = ref<WalletAccount[]>([])
  const newUser = ref(false)
  const newStore = ref(false)
  const unreadCount = ref(0)
  /** The chosen country, or the shop's first. Unknown until the list is there: what is sent asks `getCountryArea`. */
  const countryArea = ref<CountryArea>()
  const countryAreaList = ref<CountryArea[]>([])
  /** Whose pages may still be open: those of the user, or of the one whose login has ended by itself. */
  const lastUserId = ref('')
  let newStatusOf = ''

  /** Nobody is logged in. Right after the start the record of a logged-in user may still be on its way. */
  const isGuest = () => !isLogin.value && !stored.token.get()

  /** A load whose response is taken unless a later one was sent, or the login it was requested for has ended. */
  function latestOfLogin<Result>(load: () => Promise<Result>, take: (response: Result) => void) {
    const nextRequest = latestOnly()
    return askAgainOnline(async () => {
      const isLatest = nextRequest()
      const token = stored.token.get()
      const response = await load()
      if (isLatest() && stored.token.get() === token)
        take(response)
      return response
    })
  }

  const getAccountList = latestOfLogin(api.getCustomerAccounts, ({ data }) => {
    if (data) // no list at all takes nobody's accounts away
      accountList.value = recordsOf(data)
  })

  const getMsgCount = latestOfLogin(api.getMessageGroupCount, ({ data }) => {
    unreadCount.value = recordsOf(data).reduce((sum, group) => sum + Number(group.unreadCount || 0), 0)
  })

  const loadOrderCount = latestOfLogin(api.getOrderCount, (counts) => {
    orderCount.value = [
      counts.pendingOrderCount,
      counts.deliverOrderCount,
      counts.receivingOrderCount,
      counts.evaluateOrderCount,
      counts.refundOrderCount,
    ].map(count => Number(count) || 0)
  })

  const loadNewStatus = latestOfLogin(api.getNewStatus, ({ data }) => {
    newStatusOf = userInfo.value.userId
    newUser.value = !!data?.newUser
    newStore.value = !!data?.newStore
  })

  /** Loads the user's record; what depends on it follows by itself. */
  const getUserInfo = latestOfLogin(api.getCustomerInfo, (response) => {
    if (!response.userId) // it says nothing about who is logged in
      return
    isLogin.value = true
    userInfo.value = response
    lastUserId.value = response.userId
    stored.userInfo.set(response)
    bringUserStorageBack(response.userId)
    getAccountList().catch(skipToast)
    loadOrderCount().catch(skipToast)
    if (response.userId !== newStatusOf)
      loadNewStatus().catch(skipToast)
  })

  const getCountryAreaList = askAgainOnline(async () => {
    const { data } = await api.getPhonePrefixList()
    countryAreaList.value = recordsOf(data)
    countryArea.value ??= countryAreaList.value[0]
  })

  /** The country that goes with a phone number. It waits for the list; a shop without countries has none. */
  async function getCountryArea() {
    if (!countryArea.value)
      await getCountryAreaList().catch(() => {})
    return countryArea.value
  }

  /** Whether a welcome is due: once for each user on this phone. */
  function checkHasNewUser() {
    const isDue = (marked: boolean, kind: string) => {
      const welcomed = deviceItem<'new'>(`${userInfo.value.userId}-${kind}`)
      if (!marked || welcomed.get())
        return false
      welcomed.set('new')
      return true
    }
    return { user: isDue(newUser.value, 'newUser'), store: isDue(newStore.value, 'newStore') }
  }

  /**
   * Ends a login that its user has not ended: what they chose and typed waits for them. All of it has happened before
   * anything is awaited.
   */
  async function endLogin() {
    const imLogout = api.logoutIm().catch(() => {}) // while there still is the cookie that names its session
    emitChat('chatEnded')
    cookieJar.removeAll()
    putUserStorageAway()
    isLogin.value = false
    userInfo.value = nobody
    accountList.value = []
    newUser.value = newStore.value = false
    newStatusOf = ''
    unreadCount.value = 0
    orderCount.value = noOrders
    const cart = useShoppingCartStore()
    const ticked = cart.cartCheckMap
    cart.$reset()
    cart.setCartCheckMap(ticked) // they go with their lines, unless the next cart has them again
    await imLogout
  }

  /** The user leaves, and nothing of theirs stays. */
  function outLogin() {
    const ended = endLogin()
    leftBehind.remove()
    useShoppingCartStore().$reset()
    lastUserId.value = ''
    return ended
  }

  return {
    isLogin,
    isGuest,
    userInfo,
    lastUserId,
    orderCount,
    accountList,
    defaultAccount: computed(() => accountList.value.find(account => account.isDefault === 'Y')),
    newUser,
    newStore,
    unreadCount,
    countryArea,
    countryAreaList,
    getUserInfo,
    getAccountList,
    getMsgCount,
    getAddressList: getCustomerAddresses,
    getCountryAreaList,
    getCountryArea,
    setCountryArea: (area: CountryArea) => void (countryArea.value = area),
    checkHasNewUser,
    endLogin,
    outLogin,
  }
})
