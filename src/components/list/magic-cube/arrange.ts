import type { CSSProperties } from 'vue'
import type { LayoutLink } from '@/common/api/layout'
import { toRpx } from '@/common/decoration'

export interface CubeCell {
  url?: string
  link?: LayoutLink
  /** The cell's place in a free grid: the first and last of its four columns and of its rows, and the height in sizes of the editor. */
  startX?: number
  startY?: number
  endX?: number
  endY?: number
  height?: number
  /** Room around the picture, in the other arrangements. */
  paddingTop?: number
  paddingX?: number
  paddingBottom?: number
}

/** The fixed arrangements by their number: the letters are the cells in their order. */
const arrangements: Record<string, string[] | undefined> = {
  2: ['a', 'b'],
  3: ['ab'],
  4: ['abc'],
  5: ['ab', 'cc'],
  6: ['aa', 'bc'],
  7: ['ab', 'cb'],
  8: ['ab', 'ac'],
  9: ['ab', 'cd'],
}

const rowHeight = 160
const number = (value: unknown) => Number(value) || 0

function freeGrid(cells: CubeCell[]) {
  const rows = cells.length && Math.max(...cells.map(({ endY }) => number(endY))) + 1
  return {
    box: { position: 'relative', height: `${rows * rowHeight}rpx` } as CSSProperties,
    cells: cells.map((cell) => {
      const [startX, startY, endX] = [cell.startX, cell.startY, cell.endX].map(number)
      const style: CSSProperties = {
        position: 'absolute',
        left: `${25 * startX}%`,
        top: `${rowHeight * startY}rpx`,
        width: `${25 * (endX - startX + 1)}%`,
        height: toRpx(cell.height),
      }
      return { ...cell, style }
    }),
  }
}

/** Where the pictures of a cube stand. `gap` is in pixels. */
export function arrangeCube(layoutType: unknown, cells: CubeCell[], gap: unknown) {
  const rows = arrangements[String(layoutType)]
  if (!rows)
    return freeGrid(cells)
  const areas = [...new Set(rows.join(''))]
  // Pictures beyond the arrangement's own go on in its row, if it has only one, and otherwise in further rows
  const isOneRow = rows.length === 1
  const furtherRows = isOneRow ? 0 : Math.ceil(Math.max(0, cells.length - areas.length) / rows[0].length)
  return {
    box: {
      display: 'grid',
      gap: `${number(gap)}px`,
      height: `${640 + 320 * furtherRows}rpx`,
      gridAutoFlow: isOneRow ? 'column' : 'row',
      gridTemplateAreas: rows.map(row => `"${[...row].join(' ')}"`).join(' '),
      gridAutoColumns: 'minmax(0, 1fr)',
      gridAutoRows: 'minmax(0, 1fr)',
    } as CSSProperties,
    cells: cells.map((cell, index) => {
      const style: CSSProperties = { gridArea: areas[index], padding: [cell.paddingTop, cell.paddingX, cell.paddingBottom, cell.paddingX].map(toRpx).join(' ') }
      return { ...cell, style }
    }),
  }
}
