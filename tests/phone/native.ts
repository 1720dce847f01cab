/** A stand-in for any native object: every member exists and can be called; `known` members are real. */
export function native(known: Record<string, any> = {}): any {
  return new Proxy(() => {}, {
    get(_, key) {
      if (key in known)
        return known[key as string]
      if (key === Symbol.toPrimitive)
        return () => ''
      if (typeof key === 'symbol' || key === 'then' || key === 'toJSON' || key.startsWith('__'))
        return undefined
      return (known[key] = native())
    },
    set(_, key, value) {
      known[key as string] = value
      return true
    },
    apply: () => native(),
  })
}
