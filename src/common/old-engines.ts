/** Imported for its effect: what the app and its libraries use, and the script engines of the oldest phones lack. */
function complete(target: object, members: Record<string, (...values: any[]) => unknown>) {
  for (const [name, value] of Object.entries(members)) {
    if (!(name in target))
      Object.defineProperty(target, name, { value, configurable: true, writable: true })
  }
}

complete(Object, {
  fromEntries(entries: Iterable<[string, unknown]>) {
    const result: Record<string, unknown> = {}
    for (const [key, value] of entries)
      result[key] = value
    return result
  },
})

complete(Array.prototype, {
  flat(this: unknown[], depth = 1): unknown[] {
    return this.reduce<unknown[]>((all, item) => all.concat(Array.isArray(item) && depth > 1 ? item.flat(depth - 1) : item), [])
  },
  flatMap(this: unknown[], map: (item: unknown, index: number) => unknown) {
    return this.map(map).flat()
  },
})

complete(String.prototype, {
  matchAll(this: string, pattern: RegExp) {
    const matches: RegExpExecArray[] = []
    this.replace(pattern, (...found) => {
      const end = found.findIndex(part => typeof part === 'number')
      matches.push(Object.assign(found.slice(0, end), { index: found[end], input: String(this) }) as RegExpExecArray)
      return ''
    })
    return matches
  },
})
