type Values = Record<string, unknown>

const isEmpty = (value: unknown) => value === undefined || value === null || value === '' || Number.isNaN(value)

/** The fields that say something: 0 and false do. */
export function withoutEmpty<Fields extends object>(fields: Fields) {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => !isEmpty(value))) as Partial<Fields>
}

/** Fields as a query or form body. Lists travel joined by commas, records as JSON. */
export function toQueryString(fields: Values) {
  return Object.entries(fields).map(([name, value]) => {
    const text = Array.isArray(value) ? value.join(',') : typeof value === 'object' && value ? JSON.stringify(value) : String(value)
    return `${encodeURIComponent(name)}=${encodeURIComponent(text)}`
  }).join('&')
}

/** Adds fields to an address that may have a query already. */
export function withQuery(address: string, fields: Values) {
  const query = toQueryString(withoutEmpty(fields))
  return query ? `${address}${address.includes('?') ? '&' : '?'}${query}` : address
}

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
