import type { SharedPage } from '@/common/navigation/shared-pages'
import type { Code } from '@/common/utils/code'
import { apiClient } from '@/common/request'

/** Where a shared link can lead: an invitation goes to the registration of the web edition, a gift to the app's start. */
export type ShareUrl = SharedPage | '/pages/invite/register' | '/pages/splash'

interface ShareTarget {
  url: ShareUrl
  /** What the link opens. */
  formType: 'app' | 'H5'
  /** The page's query: "id=12". */
  scene?: string
}

/** A page of the web edition for computers. */
interface WebTarget { url: string, formType: 'pc' }

/** The link that a shared picture's QR code carries. It names the logged-in user as inviter. */
export function getShareUrl(data: ShareTarget & { url: SharedPage }) {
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
  global?: { backLogo?: string, backState?: Code, backContent?: string }
}

/** The server knows both spellings of its fields. */
export function getShareInfo(data: ShareTarget | WebTarget | { shareUrl: string, fromType: string }) {
  return apiClient.get<never, InviteShareInfo>('customer/api/share/info', { data })
}
