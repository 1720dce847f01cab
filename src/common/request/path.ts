type PathValue = string | number | null | undefined

/** Without its value a path names another operation. This stands in its place, and the client refuses it. */
const missingValue = '.'

const encode = (value: PathValue) => encodeURIComponent(value ?? '') || missingValue

/**
 * The one way to put values into a server path: apiPath`order/api/main/${id}`.
 * Each value stays inside its segment; a list is joined by commas. Query fields belong in `data` or `params`.
 */
export function apiPath(texts: TemplateStringsArray, ...values: (PathValue | PathValue[])[]) {
  return values.reduce<string>((path, value, index) => path + ([value].flat().map(encode).join(',') || missingValue) + texts[index + 1], texts[0])
}

/** Byte by byte, so that one malformed escape does not hide the others; again and again, as a chain of proxies may. */
function decodeFully(text: string): string {
  const decoded = text.replace(/%([0-9a-f]{2})/gi, (_, hex) => String.fromCharCode(Number.parseInt(hex, 16)))
  return decoded === text ? text : decodeFully(decoded)
}

/** Whether a browser, a proxy or the server could read "." or ".." in the path, and so reach another operation. */
export function hasDotSegment(path: string) {
  // eslint-disable-next-line no-control-regex -- URL parsers skip these
  const plain = decodeFully(path.split('?')[0]).replace(/[\x00-\x20]/g, '')
  return /(?:^|[/\\])\.{1,2}(?:$|[/\\;?#])/.test(plain)
}
