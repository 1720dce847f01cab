/**
 * For whatever can be requested twice: only the latest request's response counts.
 *
 * ```ts
 * const takeTurn = turns()
 * const isLatest = takeTurn()
 * const response = await ask()
 * if (isLatest()) …
 * ```
 */
export function turns() {
  let latest = 0
  return () => {
    const turn = ++latest
    return () => turn === latest
  }
}
