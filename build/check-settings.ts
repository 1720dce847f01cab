const isWholeUrl = (url: string) => /^https?:\/\/\w/i.test(url)

/** Stops a build for a shop that could work for nobody, and warns of one whose shared links would lead nowhere, or that has no maps. */
export function checkSettings(settings: Record<string, string | undefined>, isPhone: boolean) {
  const { VITE_API_BASE = '', VITE_TENANT, VITE_SHARE_BASE = '' } = settings
  const unencrypted = ['VITE_API_BASE', 'VITE_IM_HTTP_BASE', 'VITE_IM_SOCKET_URL'].find(name => /^(?:http|ws):/i.test(settings[name] ?? ''))
  if (unencrypted)
    throw new Error(`${unencrypted} has to begin with https:// or wss://, or anybody on the way could read the logins.`)
  const isOnOwnOrigin = !isPhone && VITE_API_BASE.startsWith('/')
  if (!isWholeUrl(VITE_API_BASE) && !isOnOwnOrigin)
    throw new Error(`VITE_API_BASE has to begin with https://, and is "${VITE_API_BASE}".`)
  if (!VITE_TENANT)
    throw new Error('VITE_TENANT is missing: without it the server can\'t tell which shop the app belongs to.')
  if (VITE_SHARE_BASE ? !isWholeUrl(VITE_SHARE_BASE) : isPhone)
    console.warn(`\nWarning: links that users share will lead nowhere. VITE_SHARE_BASE has to be the address of the browser version, https://…, and is "${VITE_SHARE_BASE}".\n`)
  const hasMaps = ['TENCENT', 'GOOGLE'].some(provider => settings[`VITE_${provider}_MAP_API`] && settings[`VITE_${provider}_MAP_SCRIPT`])
  if (!hasMaps)
    console.warn('\nWarning: there will be no maps, and nobody can choose a city or find a place. VITE_TENCENT_MAP_API and VITE_TENCENT_MAP_SCRIPT have to be the hosts of the map service and of its script.\n')
}
