import { apiClient } from '@/common/request'

/** What an account is opened with. Guests ask all of these, and what they ask with never goes into a URL. */
const guests = { custom: { auth: false } }

interface Token { access_token?: string }

export function loginByPassword(login: { username: string, password: string, areaCode?: string }) {
  return apiClient.post<Token>('auth/api/customer/login', { data: login, ...guests })
}

interface Registration {
  userName: string
  password: string
  validCode: string
  countryId?: number
  /** The inviter's code. */
  salt?: string
}

export function registerCustomer(registration: Registration) {
  return apiClient.post('customer/api/register', { data: registration, custom: { auth: false, isLoading: true } })
}

/** Sends a code to a new phone number or e-mail address: to register with it, or to bind it. */
export function sendPhoneCode(account: string, { countryId }: { countryId?: number } = {}) {
  return apiClient.post('customer/api/code/bind', { data: { account, countryId }, ...guests })
}

/** Sends a code to the owner of an account, to change one of its passwords. */
export function sendPasswordCode(account: string, { areaCode }: { areaCode?: string } = {}) {
  return apiClient.post('customer/api/code/password', { data: { account, areaCode }, ...guests })
}

export function resetPassword(reset: { username: string, password: string, validcode: string }) {
  return apiClient.post('customer/api/password/reset', { data: reset, ...guests })
}

interface PhoneBinding { phone: string, validCode: string, fromType?: string, salt?: string }

/**
 * Binds a phone number to the user. The response to a guest holds the token of the account that it belongs to. The server
 * could also tie it to an account of another app (`openid`); no link may choose which, or its author could log in as the user.
 */
export function bindPhone(binding: PhoneBinding) {
  return apiClient.post<Token | undefined>('customer/api/bindPhone', { data: binding, ...guests })
}

export function bindEmail(binding: { email: string, validCode: string }) {
  return apiClient.post('customer/api/bindEmail', { data: binding, custom: { goLogin: true } })
}

/** Names who has referred the user, by phone number or invite code. */
export function bindParent(data: { userParentid: string }) {
  return apiClient.post('customer/api/edit/parent', { data, custom: { auth: false, showMsg: true } })
}
