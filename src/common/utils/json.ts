/**
 * Deletes the fields that are null, since defaults catch only what is absent. A list keeps its gaps: the place of an item
 * may mean something.
 */
export function dropNulls<Value>(value: Value): Value {
  if (value && typeof value === 'object') {
    for (const [name, field] of Object.entries(value)) {
      if (field === null && !Array.isArray(value))
        delete (value as Record<string, unknown>)[name]
      else
        dropNulls(field)
    }
  }
  return value
}

/** A server's text that should hold JSON. One that does not counts as absent. */
export function parseJson<Value>(text: unknown): Value | undefined {
  if (typeof text !== 'string')
    return (text ?? undefined) as Value | undefined
  try {
    return (dropNulls(JSON.parse(text)) ?? undefined) as Value | undefined
  }
  catch {}
}
