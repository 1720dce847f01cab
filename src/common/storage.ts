import type { SelfPickupPoint } from '@/common/api/checkout'
import type { UserInfo } from '@/common/api/user'
import type { UserGeolocation } from '@/common/utils/map/types'

export interface StoredItem<Value> {
  /** Nothing when the key is missing or holds an empty text: the runtime does not tell them apart. */
  get: () => Value | undefined
  set: (value: Value) => void
  remove: () => void
}

/** A value that stays on the device, whoever is logged in. */
export function deviceItem<Value>(key: string): StoredItem<Value> {
  return {
    get() {
      const value = uni.getStorageSync(key)
      return value === '' ? undefined : value ?? undefined
    },
    set: value => uni.setStorageSync(key, value),
    remove: () => uni.removeStorageSync(key),
  }
}

/** In storage itself, since the writer may be a module that this run never loaded, or a native view's copy of one. */
const writtenUserKeys = deviceItem<string[]>('userKeys')

/** These cover values that are older than that list. */
const declaredUserKeys = new Set<string>()

/** A value that belongs to the user: it goes with the end of their login. */
export function userItem<Value>(key: string): StoredItem<Value> {
  declaredUserKeys.add(key)
  const item = deviceItem<Value>(key)
  return {
    ...item,
    set(value) {
      const keys = writtenUserKeys.get() ?? []
      if (!keys.includes(key))
        writtenUserKeys.set([...keys, key])
      item.set(value)
    },
  }
}

/** What several features share. A feature declares a key of its own beside the code that uses it. */
export const stored = {
  tenant: deviceItem<string>('tenant'),
  locale: deviceItem<string>('locale'),
  /** Set in the app of a single store. */
  storeId: deviceItem<string>('storeId'),
  userGeolocation: deviceItem<UserGeolocation>('userGeolocation'),
  /** The invite code of the link that the visitor came through. */
  userSalt: deviceItem<string>('userSalt'),
  couponShare: deviceItem<{ salt?: string, couponShareCode?: string }>('couponShare'),
  beerDeviceShareCode: deviceItem<string>('beerDeviceShareCode'),

  // This app writes none of these three: an application around it, or an earlier version, may have.
  /** The picture on posters and in pop-ups. */
  logo: deviceItem<string>('logo'),
  /** The tab that the home page marks at first. */
  tabbarPageIndex: deviceItem<number | string>('tabbarPageIndex'),
  userGoMpLogin: deviceItem<unknown>('userGoMpLogin'),

  token: userItem<string>('token'),
  userInfo: userItem<UserInfo>('userInfo'),
  /** The user's link to the points partner, and the settings of the page that leads there. */
  zebHref: userItem<string>('zebHref'),
  zebfire: userItem<unknown>('zebfire'),
  /** The pickup point that was chosen last. */
  storeAddressInfo: userItem<SelfPickupPoint>('storeAddressInfo'),
  subPayType: userItem<number | string>('subPayType'),
}

/** What a user whose login has ended by itself will find again. */
export const leftBehind = deviceItem<{ userId: string, values: Record<string, unknown> }>('leftBehind')

/** Takes the user's values out of everybody's sight. They wait for their owner, unless nobody knows who that is. */
export function putUserStorageAway() {
  const userId = stored.userInfo.get()?.userId
  stored.token.remove()
  stored.userInfo.remove()
  const items = [...new Set([...declaredUserKeys, ...writtenUserKeys.get() ?? []])].map(key => ({ key, ...deviceItem(key) }))
  if (userId)
    leftBehind.set({ userId, values: Object.fromEntries(items.map(({ key, get }) => [key, get()]).filter(([, value]) => value !== undefined)) })
  items.forEach(({ remove }) => remove())
  writtenUserKeys.remove()
}

/** Whoever has logged in finds what was theirs, and what was another user's is gone for good. */
export function bringUserStorageBack(userId: string) {
  const left = leftBehind.get()
  if (!left)
    return
  leftBehind.remove()
  for (const [key, value] of left.userId === userId ? Object.entries(left.values) : []) {
    const item = userItem(key)
    if (item.get() === undefined) // what was chosen since counts
      item.set(value)
  }
}
