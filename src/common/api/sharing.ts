import { apiClient } from '@/common/request'

interface ShareTarget {
  /** Path of the page that the link opens. */
  url: string
  /** Where the link was made: "app". */
  formType: string
  /** The page's query: "id=12". */
  scene?: string
}

/** The link that a shared picture's QR code carries. It names the logged-in user as inviter. */
export function getShareUrl(data: ShareTarget) {
  return apiClient.get<never, { shareUrl: string }>('customer/api/share/url', { data, custom: { auth: false } })
}

/** The user's invitation, and how the shop wants it shown. */
export interface InviteShareInfo {
  shareUrl?: string
  /** The user's own invite code. */
  salt?: string
  /** How many have accepted. */
  shareCount?: number
  /** The poster's background; `backState` 1 offers the rules, which `backContent` holds as HTML. */
  global?: { backLogo?: string, backState?: number, backContent?: string }
}

/** The server knows both spellings of its fields. */
export function getShareInfo(data: ShareTarget | { shareUrl: string, fromType: string }) {
  return apiClient.get<never, InviteShareInfo>('customer/api/share/info', { data })
}
