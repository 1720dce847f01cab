import type { UserInfo } from './user'
import { apiClient } from '@/common/request'
import { uploadFile } from './system'

export interface LanguageOption {
  /** zh_CN, zh_HK, en_US. */
  countryCode: string
  /** The language's own name. */
  countryName: string
}

export const getLanguageList = () => apiClient.get<LanguageOption[]>('system/api/page/tmplate/lang', { custom: { auth: false } })

type Profile = Pick<UserInfo, 'nickname' | 'photo' | 'userBirthday'> & { userSex: number }

/** A login can end while its owner reads the page: then they are asked for it again. */
const shoppers = { custom: { goLogin: true } }

export const updateUserProfile = (profile: Partial<Profile>) => apiClient.post('customer/api/edit/info', { data: profile, ...shoppers })

/** Makes a picture of the phone the user's own. */
export async function uploadAvatar(filePath: string) {
  const { data } = await uploadFile(filePath)
  return updateUserProfile({ photo: data.url })
}

/** The server's names for these fields. */
interface PayPassword { username: string, paywode: string, validcode: string }

export function updatePayword(change: PayPassword) {
  return apiClient.put('customer/api/updatePayword', { data: change, custom: { goLogin: true, isLoading: true } })
}

export const logoutCustomer = () => apiClient.delete('auth/api/customer/logout')

export const deleteAccount = () => apiClient.get('customer/api/logOff', shoppers)
