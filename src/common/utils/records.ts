/** The records of a list from the server, which may hold anything in its place, and gaps between them. */
export function recordsOf<Item extends object>(list: (Item | null | undefined)[] | null | undefined): Item[] {
  return Array.isArray(list) ? list.filter((item): item is Item => !!item && typeof item === 'object') : []
}
