import type { CouponShareCode, CouponShareRow, ShareableCoupon } from '@/common/api/coupon-codes'
import type { ShareUrl } from '@/common/api/sharing'

/** What the chooser hands back to the code centre. */
export interface CouponShareSelection extends Required<Omit<CouponShareRow, 'couponName'>> { name: string, type: string, proId: string }

type Scope = Pick<ShareableCoupon, 'categoryIds' | 'subareaIds'>

/** 1 for registering, 2 for the whole mall, 3 for a category, 4 for a subarea, 5 for one goods. */
export const goodsKind = '5'

const appPages: Record<string, ShareUrl> = {
  1: '/pages/invite/register',
  3: '/pages/classify/searchResult',
  4: '/pages/classify/searchResult',
  5: '/pages/classify/goods/info/index',
}

/** The page that a code's link opens in the app. */
export const appPageOf = (kind: string) => appPages[Number(kind)] ?? '/pages/tabbar/index'

/** The same in the web edition. */
export function webPathOf(kind: string, { categoryIds, subareaIds }: Scope, proId: string) {
  if (kind === '1')
    return '/public/register'
  if (kind === goodsKind)
    return `/classify/goods/${proId}`
  return categoryIds ? `/classify/${categoryIds}` : subareaIds ? `/classify/subarea/${subareaIds}` : '/classify/search'
}

export const linkWithCode = (url: string, code: string, { categoryIds, subareaIds }: Scope) =>
  `${url}&couponShareCode=${code}&categoryId=${categoryIds ?? ''}&subareaId=${subareaIds ?? ''}`

/** One code is handed over as it is; several have a page of their own, found by their coupon. */
export function rowOfCodes([first, second]: CouponShareCode[], scope: Scope) {
  return second
    ? { couponId: first.couponId, shareUrl: '', couponShareCode: '' }
    : { couponId: '', shareUrl: linkWithCode(first.shareUrl, first.couponShareCode, scope), couponShareCode: first.couponShareCode }
}

/** The user's own words stay readable: only what would cut the link is escaped. */
export const withOwnText = (link: string, text: string) => `${link}&shareCustom=${text.replace(/[%&#\s]/g, encodeURIComponent)}`
