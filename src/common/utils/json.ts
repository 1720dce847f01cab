/** A server's text that should hold JSON. One that does not counts as absent. */
export function parseJson<Value>(text: unknown): Value | undefined {
  if (typeof text !== 'string')
    return (text ?? undefined) as Value | undefined
  try {
    return (JSON.parse(text) ?? undefined) as Value | undefined
  }
  catch {}
}
