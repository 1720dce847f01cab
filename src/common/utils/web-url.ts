/**
 * Host and port, without the name that may stand before them: "https://bank.example@evil.example/" leads to the latter.
 * None where a browser would read another host than the eye does: it skips surplus slashes and invisible characters.
 */
export const hostOf = (url: string) => /^https?:\/\/(?:[^/\\?#]*@)?([\w.\-\u4E00-\u9FFF]+(?::\d+)?)(?:[/\\?#]|$)/i.exec(url)?.[1].toLowerCase()

/** Only these are opened: any other kind could run as a script, or start another app. */
export const isWebUrl = (url: string) => !!hostOf(url)

/** Scheme, host and port, without a default port. */
export const originOf = (url: string) => /^https?:\/\/[^/\\?#]+/i.exec(url)?.[0].toLowerCase().replace(/^(http:.+):80$|^(https:.+):443$/, '$1$2')

export const isSameOrigin = (one: string, other: string) => !!originOf(one) && originOf(one) === originOf(other)

interface Opening {
  /** What the page was asked to show. */
  url: string
  /** The whole URL behind the last link to another site, whose query the page was not given. */
  otherUrl?: string
  /** Where the partner keeps the shopper's points, and their own link into it. */
  partnerHost?: string
  partnerLink?: string
}

/** The URL to show; empty when there is none that may be opened. */
export function urlToShow({ url, otherUrl = '', partnerHost, partnerLink = '' }: Opening) {
  const isOther = otherUrl && otherUrl.split('?')[0] === url
  const isPartner = partnerHost && hostOf(url) === partnerHost.toLowerCase()
  const wanted = isOther ? otherUrl : isPartner ? partnerLink : url
  return isWebUrl(wanted) ? wanted : ''
}

const shownLetters = 28

/** A site's host for a title bar, which cuts long ones: what counts is their end. */
export function siteTitle(url: string) {
  const host = hostOf(url) ?? ''
  return host.length > shownLetters ? `…${host.slice(1 - shownLetters)}` : host
}
