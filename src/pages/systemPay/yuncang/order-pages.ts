import { withQuery } from '@/common/utils/query'

/** A warehouse order's own page, below /pages/. No list shows such orders, so every way leads here. */
export const orderPage = (id: string) => withQuery('systemPay/yuncang/order/details/index', { id })

/** The page that says that it was paid (4) or cancelled (0), below /pages/. */
export const resultPage = (type: 0 | 4, id: string) => withQuery('order/success', { type, pageType: 2, id })
