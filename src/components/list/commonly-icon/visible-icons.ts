import type { LayoutLink } from '@/common/api/layout'

export interface IconGridEntry { url?: string, text?: string, link?: LayoutLink }

const queueStatistics = '/pages/charts/queue'

/** The entries that this shopper may see: the figures of the queue are for the phones in the list alone. */
export function visibleIcons(entries: IconGridEntry[], phone: string | undefined, allowedPhones: string[]) {
  const isAllowed = !!phone && allowedPhones.includes(phone)
  return entries.filter(({ link }) => isAllowed || link?.linkUrl !== queueStatistics)
}
