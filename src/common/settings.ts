/** What a build is made for. The values stand in the `.env` files; see the README and docs/settings.md. */
export const settings = {
  /** Base URL of the shop's server; "/" is the app's own origin. */
  apiBase: import.meta.env.VITE_API_BASE as string,
  /** The shop on the platform. */
  tenant: import.meta.env.VITE_TENANT as string,
  /** URL of the browser version, which shared links lead to, with or without its "#"; the app's own URL when empty. */
  shareBase: (import.meta.env.VITE_SHARE_BASE ?? '') as string,
  /** URL of the mall's own web build, without a last slash; the app's own origin when empty. */
  mallWebUrl: (import.meta.env.VITE_MALL_WEB_URL ?? '') as string,
  /** The messaging server's socket: a whole URL, or a path on the API's host. Empty: there is no chat. */
  imSocketUrl: (import.meta.env.VITE_IM_SOCKET_URL ?? '') as string,
  /** Base of the messaging server's HTTP interface: a whole URL, or a path on the API's host. */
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
  /** Pay channels that the shop takes beside the usual ones, such as the card gateway's. */
  extraPayChannels: ((import.meta.env.VITE_EXTRA_PAY_CHANNELS ?? '') as string).split(',').filter(Boolean),
  /** The word that pays an order that costs nothing, in place of a pay password: ten letters that the server knows, too. */
  zeroAmountPayWord: (import.meta.env.VITE_ZERO_AMOUNT_PAY_WORD ?? '') as string,
  /** A page that stands in a browser for the payment apps that only a phone has. Empty: nobody can pay with them there. */
  payStandIn: (import.meta.env.VITE_PAY_STAND_IN ?? '') as string,
  /** The partner that keeps points for the shop: its host, and what opens an account there. Empty: it stays closed. */
  partnerHost: (import.meta.env.VITE_PARTNER_HOST ?? '') as string,
  partnerKey: (import.meta.env.VITE_PARTNER_KEY ?? '') as string,
  /** Hosts that a link of the shop may tell who is logged in, joined by commas. Empty: any that is reached over https. */
  tokenHosts: ((import.meta.env.VITE_TOKEN_HOSTS ?? '') as string).toLowerCase().split(',').filter(Boolean),
  /** The merchants' own app: its package name on Android, its URL scheme ("name://") on iOS. Both empty: nothing leads there. */
  merchantAppPackageName: (import.meta.env.VITE_MERCHANT_APP_PACKAGE ?? '') as string,
  merchantAppUrlScheme: (import.meta.env.VITE_MERCHANT_APP_SCHEME ?? '') as string,
  /** App id of WeChat's live-player plugin. */
  livePlayerPluginId: (import.meta.env.VITE_LIVE_PLAYER_PLUGIN_ID ?? '') as string,
  /** Phone numbers, joined by commas, whose owners may see the figures of the queue. */
  queueStatisticsPhoneList: ((import.meta.env.VITE_QUEUE_STATISTICS_PHONES ?? '') as string).split(',').filter(Boolean),
  /** The city agent whose subsidy the consumption charts show beside the platform's. */
  subsidyAgentId: (import.meta.env.VITE_SUBSIDY_AGENT_ID || '1530') as string,
  /** The shop's own pictures behind the heads of the dashboards, as paths on its file host. Empty: the skin's colour. */
  consumptionPicture: (import.meta.env.VITE_CONSUMPTION_PICTURE ?? '') as string,
  queuePicture: (import.meta.env.VITE_QUEUE_STATISTICS_PICTURE ?? '') as string,
  reportPicture: (import.meta.env.VITE_REPORT_PICTURE ?? '') as string,
  /** The pay mode that stands for a beer pickup code, and the zone of the mall that sells beer cards. */
  beerRedeemPayId: (import.meta.env.VITE_BEER_REDEEM_PAY_ID || '25') as string,
  beerCardSubareaId: (import.meta.env.VITE_BEER_CARD_SUBAREA_ID || '36') as string,
  /** The shop's own pictures for the beer pages, as paths on its file host. Empty: the app draws its own. */
  beerMarkerPicture: (import.meta.env.VITE_BEER_MARKER_PICTURE ?? '') as string,
  beerCouponPicture: (import.meta.env.VITE_BEER_COUPON_PICTURE ?? '') as string,
  /** Pictures of the free-order page, joined by commas: its left tile, its right tile, its banner of four zones. */
  beerQueuePictures: ((import.meta.env.VITE_BEER_QUEUE_PICTURES ?? '') as string).split(','),
}
