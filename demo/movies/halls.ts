import type { CinemaSeat } from '../../src/common/api/movies'
/** A row of signs for each row of seats: o a seat, <> a couple seat, x not for sale, ] a sold right half, a blank where there is none. */
export interface Hall { name: string, surcharge: number, plan: string[] }

const rows = (count: number, row: string) => Array.from<string>({ length: count }).fill(row)

export const halls = {
  laser: { name: '1号激光厅', surcharge: 0, plan: ['  xooooooooooox  ', ...rows(3, 'oo ooooooooooo oo'), '', ...rows(5, 'oo ooooooooooo oo'), '<> <><><> <><] <>'] },
  small: { name: '2号情侣厅', surcharge: 5, plan: [' oooooooo ', ...rows(3, 'oooooooooo'), '', ...rows(2, '<><>  <><>')] },
  giant: { name: '巨幕厅', surcharge: 20, plan: rows(20, 'o'.repeat(30)) },
  /** Its plan has not been handed in. */
  preview: { name: '点映厅', surcharge: 10, plan: [] },
} satisfies Record<string, Hall>

/** Others have bought about one seat in seven, and other ones for every show. */
function isSoldToOthers(showId: string, row: number, column: number) {
  const shift = [...showId].reduce((sum, sign) => sum + sign.charCodeAt(0), 0)
  return (row * row * 3 + Math.floor(column / 2) * (2 + row % 3) + shift) % 7 === 0
}

export function seatsOf(showId: string, { plan }: Hall, price: number, bought: Set<string>) {
  return plan.flatMap((signs, r) => [...signs].flatMap((sign, c) => {
    if (sign === ' ')
      return []
    const seatId = `${showId}-${r + 1}-${c + 1}`
    const isSold = sign === ']' || bought.has(seatId) || isSoldToOthers(showId, r, c)
    const lovestatus = { '<': 1, '>': 2, ']': 2 }[sign] ?? 0
    return [{
      seatId,
      seatNo: `${plan.slice(0, r + 1).filter(Boolean).length}排${signs.slice(0, c + 1).replaceAll(' ', '').length}座`,
      rowNo: String(r + 1),
      columnNo: String(c + 1),
      status: sign === 'x' ? 'E' : isSold ? 'LK' : 'N',
      lovestatus,
      price,
    } satisfies CinemaSeat]
  }))
}
