/**
 * For whatever can be asked twice: only the latest question's response counts.
 *
 * ```ts
 * const takeTurn = turns()
 * const isLatest = takeTurn()
 * const answer = await ask()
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
