import type { PayResponse, payResultQueries } from '@/common/api/pay'
import type { PagePath, PageUrl } from '@/common/navigation'

/** What has to be known to find out later what became of a payment. */
export interface PaymentKind {
  /** The page where the user can look up what happened, with its query. */
  list: PageUrl
  /** Key of the text of a button that opens it. */
  listButton?: string
  /** Its status query, where there is one. */
  status?: keyof typeof payResultQueries
}

/** What a page tells about a payment that its server has accepted. Paths stand below /pages/. */
export interface SystemPayOptions {
  /** `type` of the chosen pay mode. */
  payType: string
  /** The response to the create or pay request. */
  resolveData: PayResponse
  /** Asks for the payment's status. Without it nothing is asked. */
  api?: (paycode: string) => Promise<PayResponse>
  /** Field of the responses that names the payment. */
  orderIdKey?: string
  /** Field of the response that names a bank transfer. */
  offlinePayCode?: string
  /** Where a paid payment leads. An empty path leads nowhere. */
  successUrl?: (paycode: string) => PagePath | ''
  /** Where a payment leads that was refused, or of which nobody knows yet. */
  errorUrl?: (message: string) => PagePath | ''
  /** Where a payment leads that the shopper gave up. */
  orderUrl?: PagePath
  /** In place of `successUrl`. Called without a result when the payment was given up: nothing was paid then. */
  callBack?: (result?: PayResponse | { noPay: true }) => void
  /** In place of the response's `data`. */
  payParams?: any
  payMoney?: number | string
  /** Has the payment remembered until its status is final. */
  kind?: PaymentKind & { subject: string }
}
