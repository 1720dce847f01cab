import { apiClient } from '@/common/request'

export interface ShareTarget {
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
