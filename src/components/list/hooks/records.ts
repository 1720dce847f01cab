/** The records of a block's list: a page of the server may hold anything in its place, and gaps between them. */
export function recordsOf<Item extends object>(list: (Item | null | undefined)[] | null | undefined): Item[] {
  return Array.isArray(list) ? list.filter((item): item is Item => !!item && typeof item === 'object') : []
}
