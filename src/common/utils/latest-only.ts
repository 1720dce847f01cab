/**
 * For whatever can be requested twice: only the latest request's response counts.
 *
 * ```ts
 * const nextRequest = latestOnly()
 * const isLatest = nextRequest()
 * const response = await ask()
 * if (isLatest()) …
 * ```
 */
export function latestOnly() {
  let latest = 0
  return () => {
    const turn = ++latest
    return () => turn === latest
  }
}
