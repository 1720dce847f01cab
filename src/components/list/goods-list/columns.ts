/** Deals goods out into columns, line by line. `skip` leaves the first places to something else. */
export function inColumns<Goods>(goods: Goods[], count: number, skip = 0) {
  const columns = Array.from({ length: count }, (): Goods[] => [])
  goods.forEach((one, index) => columns[(index + skip) % count].push(one))
  return columns
}

/** Cuts a list into pieces of a size; the last one takes what is left. */
export function inPieces<Item>(items: Item[], size: number) {
  return Array.from({ length: Math.ceil(items.length / size) }, (_, index) => items.slice(index * size, (index + 1) * size))
}
