/** What a build is made for. The values stand in the `.env` files; see the README. */
export const settings = {
  /** Where the shop's server answers; "/" is the app's own origin. */
  apiBase: import.meta.env.VITE_API_BASE as string,
  /** The shop on the platform. */
  tenant: import.meta.env.VITE_TENANT as string,
  /** Address that shared links begin with; the app's own address when empty. */
  shareBase: (import.meta.env.VITE_SHARE_BASE ?? '') as string,
  /** The messaging server's socket: a whole address, or a path on the API's host. Empty: there is no chat. */
  imSocketUrl: (import.meta.env.VITE_IM_SOCKET_URL ?? '') as string,
  /** Base of the messaging server's HTTP interface: a whole address, or a path on the API's host. */
  imHttpBase: (import.meta.env.VITE_IM_HTTP_BASE || '/imHttpApi/') as string,
  /** Hosts of the map providers: of their web services, and of the script that draws a map. */
  tencentMapApi: (import.meta.env.VITE_TENCENT_MAP_API ?? '') as string,
  tencentMapScript: (import.meta.env.VITE_TENCENT_MAP_SCRIPT ?? '') as string,
  googleMapApi: (import.meta.env.VITE_GOOGLE_MAP_API ?? '') as string,
  googleMapScript: (import.meta.env.VITE_GOOGLE_MAP_SCRIPT ?? '') as string,
  googleMapKey: (import.meta.env.VITE_GOOGLE_MAP_KEY ?? '') as string,
  /** "addressList": addresses of several countries. Anything else: of one, which the form does not ask for. */
  addressFormMode: (import.meta.env.VITE_ADDRESS_FORM_MODE || 'addressList') as string,
  /** Mini programs that finish a payment: of the cashier plugin's provider, and of the quick-pay provider. */
  cashierMiniProgram: (import.meta.env.VITE_CASHIER_MINI_PROGRAM ?? '') as string,
  quickPayMiniProgram: (import.meta.env.VITE_QUICK_PAY_MINI_PROGRAM ?? '') as string,
  /** The word that pays an order that costs nothing, in place of a pay password: ten letters that the server knows, too. */
  zeroAmountPayWord: (import.meta.env.VITE_ZERO_AMOUNT_PAY_WORD ?? '') as string,
  /** A page that stands in a browser for the payment apps that only a phone has. Empty: nobody can pay with them there. */
  payStandIn: (import.meta.env.VITE_PAY_STAND_IN ?? '') as string,
  /** The partner who keeps points for the shop: his host, and what opens an account there. Empty: it stays closed. */
  partnerHost: (import.meta.env.VITE_PARTNER_HOST ?? '') as string,
  partnerKey: (import.meta.env.VITE_PARTNER_KEY ?? '') as string,
  /** Phone numbers, joined by commas, whose owners may see the figures of the queue. */
  queueStatisticsPhoneList: ((import.meta.env.VITE_QUEUE_STATISTICS_PHONES ?? '') as string).split(',').filter(Boolean),
}
