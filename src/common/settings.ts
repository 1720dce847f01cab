/** What a build is made for. The values stand in the `.env` files; see the README. */
export const settings = {
  /** Where the shop's server answers; "/" is the app's own origin. */
  apiBase: import.meta.env.VITE_API_BASE as string,
  /** The shop on the platform. */
  tenant: import.meta.env.VITE_TENANT as string,
  /** Address that shared links begin with; the app's own address when empty. */
  shareBase: (import.meta.env.VITE_SHARE_BASE ?? '') as string,
  /** Hosts of the map providers: of their web services, and of the script that draws a map. */
  tencentMapApi: (import.meta.env.VITE_TENCENT_MAP_API ?? '') as string,
  tencentMapScript: (import.meta.env.VITE_TENCENT_MAP_SCRIPT ?? '') as string,
  googleMapApi: (import.meta.env.VITE_GOOGLE_MAP_API ?? '') as string,
  googleMapScript: (import.meta.env.VITE_GOOGLE_MAP_SCRIPT ?? '') as string,
  googleMapKey: (import.meta.env.VITE_GOOGLE_MAP_KEY ?? '') as string,
}
