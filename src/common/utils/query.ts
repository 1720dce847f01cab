type Values = Record<string, unknown>

const isEmpty = (value: unknown) => value === undefined || value === null || value === '' || Number.isNaN(value)

/** The non-empty fields; 0 and false are kept. */
export function withoutEmpty<Fields extends object>(fields: Fields) {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => !isEmpty(value))) as Partial<Fields>
}

function toText(value: unknown) {
  if (isEmpty(value))
    return ''
  return Array.isArray(value) ? value.join(',') : typeof value === 'object' ? JSON.stringify(value) : String(value)
}

/** Every field, as a query or form body. Empty ones are sent empty, lists joined by commas, records as JSON. */
export function encodeFields(fields: Values) {
  return Object.entries(fields).map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(toText(value))}`).join('&')
}

/** The non-empty fields, as a query. */
export const toQueryString = (fields: Values) => encodeFields(withoutEmpty(fields))

/** Adds an encoded query to a URL that may have one already. */
export const appendQuery = (url: string, query: string) => query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url

/** Adds the non-empty fields to a URL. */
export const withQuery = <Url extends string>(url: Url, fields: Values) => appendQuery(url, toQueryString(fields)) as Url | `${Url}?${string}`

/** Decodes text that came from outside; what is malformed stays as it is. */
export function safeDecode(text: string) {
  try {
    return decodeURIComponent(text)
  }
  catch {
    return text
  }
}

/** The fields of a query text, decoded. */
export function parseQuery(query: string): Record<string, string> {
  return Object.fromEntries(query.split('&').filter(Boolean).map((pair) => {
    const [name, ...value] = pair.split('=')
    return [safeDecode(name), safeDecode(value.join('='))]
  }))
}

/** What a page was opened with. The browser hands the values over decoded, the phone does not. */
export function decodePageQuery<Query extends object>(raw: Record<string, string | undefined> = {}): Query {
  // #ifdef APP-PLUS
  raw = Object.fromEntries(Object.entries(raw).map(([name, value]) => [name, safeDecode(value ?? '')]))
  // #endif
  return raw as Query
}

/** The index of the tab that a link names; the first when there is no such tab. */
export const tabAsked = (type: unknown, tabs: readonly unknown[]) => Number(type) in tabs ? Number(type) : 0
