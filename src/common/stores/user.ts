import type { CountryArea, UserInfo, WalletAccount } from '@/common/api/user'
import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { getCustomerAddresses } from '@/common/api/address'
import * as api from '@/common/api/user'
import { cookieJar } from '@/common/request'
import { clearUserStorage, deviceItem, stored } from '@/common/storage'
import { emitChat } from '@/common/utils/IM/session'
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
  const userHasAddress = ref(false)
  const countryArea = ref<CountryArea>({ id: -1, countryName: '', countryCode: '', countryArea: '' })
  const countryAreaList = ref<CountryArea[]>([])
  let newStatusOf = ''

  /** Nobody is logged in. Right after the start the record of a logged-in user may still be on its way. */
  const isGuest = () => !isLogin.value && !stored.token.get()

  /** Runs a load and hands its response on, unless the login it was requested for has ended meanwhile. */
  async function forThisLogin<Result>(load: () => Promise<Result>, take: (response: Result) => void) {
    const token = stored.token.get()
    const response = await load()
    if (stored.token.get() === token)
      take(response)
    return response
  }

  const getAccountList = () => forThisLogin(api.getCustomerAccounts, ({ data }) => void (accountList.value = data ?? []))

  const getMsgCount = () => forThisLogin(api.getMessageGroupCount, ({ data }) => {
    unreadCount.value = (data ?? []).reduce((sum, group) => sum + Number(group.unreadCount || 0), 0)
  })

  const getAddressList = () => forThisLogin(getCustomerAddresses, ({ data }) => void (userHasAddress.value = !!data?.length))

  const loadOrderCount = () => forThisLogin(api.getOrderCount, (counts) => {
    orderCount.value = [
      counts.pendingOrderCount,
      counts.deliverOrderCount,
      counts.receivingOrderCount,
      counts.evaluateOrderCount,
      counts.refundOrderCount,
    ].map(count => Number(count) || 0)
  })

  const loadNewStatus = (userId: string) => forThisLogin(api.getNewStatus, ({ data }) => {
    newStatusOf = userId
    newUser.value = !!data?.newUser
    newStore.value = !!data?.newStore
  })

  /** Loads the user's record; what depends on it follows by itself. */
  const getUserInfo = () => forThisLogin(api.getCustomerInfo, (response) => {
    isLogin.value = true
    userInfo.value = response
    stored.userInfo.set(response)
    getAccountList().catch(() => {})
    loadOrderCount().catch(() => {})
    if (response.userId !== newStatusOf)
      loadNewStatus(response.userId).catch(() => {})
  })

  async function getCountryAreaList() {
    const { data } = await api.getPhonePrefixList()
    countryAreaList.value = data ?? []
    if (countryArea.value.id === -1 && data?.length)
      countryArea.value = data[0]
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

  /** Forgets the user. All of it has happened before anything is awaited. */
  async function outLogin() {
    const imLogout = api.logoutIm().catch(() => {}) // while there still is the cookie that names its session
    emitChat('chatEnded', undefined)
    cookieJar.removeAll()
    clearUserStorage()
    isLogin.value = false
    userInfo.value = nobody
    accountList.value = []
    newUser.value = newStore.value = userHasAddress.value = false
    newStatusOf = ''
    unreadCount.value = 0
    orderCount.value = noOrders
    useShoppingCartStore().$reset()
    await imLogout
  }

  return {
    isLogin,
    isGuest,
    userInfo,
    orderCount,
    accountList,
    defaultAccount: computed(() => accountList.value.find(account => account.isDefault === 'Y')),
    newUser,
    newStore,
    unreadCount,
    userHasAddress,
    countryArea,
    countryAreaList,
    getUserInfo,
    getAccountList,
    getMsgCount,
    getAddressList,
    getCountryAreaList,
    setCountryArea: (area: CountryArea) => void (countryArea.value = area),
    checkHasNewUser,
    outLogin,
  }
})
