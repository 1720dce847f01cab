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

/** A value that belongs to the user: a logout removes it. */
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

export function clearUserStorage() {
  new Set([...declaredUserKeys, ...writtenUserKeys.get() ?? []]).forEach(key => uni.removeStorageSync(key))
  writtenUserKeys.remove()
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
