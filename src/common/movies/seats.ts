import type { CinemaSeat } from '@/common/api/movies'
import { decimal } from '@/common/utils/money'
import { isSameId } from './shows'

/** A seat whose `rowNo` and `columnNo` are its place in the grid, counted from 0. */
export interface PlacedSeat extends CinemaSeat { rowNo: number, columnNo: number, lovestatus: number }

/** Stands where the hall has no seat. */
interface Filler { status: 'HIDDEN', rowNo: number, columnNo: number, lovestatus?: undefined }

export type SeatCell = PlacedSeat | Filler
export type SeatMatrix = SeatCell[][]

export const ticketLimit = 5

const seatPx = 18
const gapPx = 4

const hasPlace = ({ rowNo, columnNo }: CinemaSeat) => [rowNo, columnNo].every(place => /^\d+$/.test(String(place)))

/** The hall's seats in the middle of a grid whose width is a multiple of 8. */
export function buildSeatMatrix(seatData: CinemaSeat[]): SeatMatrix {
  const seats = seatData.filter(seat => seat && seat.seatNo !== '' && hasPlace(seat))
  if (!seats.length)
    return []
  const rows = seats.map(seat => Number(seat.rowNo))
  const columns = seats.map(seat => Number(seat.columnNo))
  const [top, left] = [Math.min(...rows), Math.min(...columns)]
  const usedWidth = Math.max(...columns) + 1 - left
  const width = 8 * Math.ceil(usedWidth / 8)
  const margin = Math.floor((width - usedWidth) / 2)

  const matrix: SeatMatrix = Array.from({ length: Math.max(...rows) + 1 - top }, (_, row) =>
    Array.from({ length: width }, (_, column) => ({ status: 'HIDDEN', rowNo: row + 1, columnNo: column + 1 })))
  seats.forEach((seat, i) => {
    const [rowNo, columnNo] = [rows[i] - top, columns[i] - left + margin]
    matrix[rowNo][columnNo] = { ...seat, rowNo, columnNo, lovestatus: Number(seat.lovestatus) || 0 }
  })
  return matrix
}

/** The length in px of so many cells side by side. */
export const spanPx = (cells: number) => cells * (seatPx + gapPx) - gapPx

/** The scale at which a grid fits the screen, and the offset that centres it. Worked out in tenths, which are exact. */
export function fitGrid(columns: number, screenWidth: number) {
  const tenths = Math.max(1, Math.floor(160 * screenWidth / (Math.max(columns, 16) * 375)))
  return { scale: tenths / 10, offset: Math.floor((10 * screenWidth - spanPx(columns) * tenths) / 20) }
}

const isFree = (cell?: SeatCell): cell is PlacedSeat => cell?.status === 'N' || cell?.status === 'SELECT'

/** The chosen seats as a newer plan has them, without those that were sold. */
export const stillFree = (matrix: SeatMatrix, chosen: PlacedSeat[]) =>
  chosen.flatMap(({ seatId }) => matrix.flat().filter(isFree).filter(seat => isSameId(seat.seatId, seatId)))

/** What is chosen after a tap on a cell, or "limit" when that would be too many. A couple seat's halves come and go together. */
export function toggleSeat(matrix: SeatMatrix, chosen: PlacedSeat[], cell: SeatCell): PlacedSeat[] | 'limit' {
  if (!isFree(cell))
    return chosen
  const partner = cell.lovestatus ? matrix[cell.rowNo][cell.columnNo + (cell.lovestatus === 1 ? 1 : -1)] : undefined
  const halves = isFree(partner) ? [cell, partner] : [cell]
  const isAmong = (seats: PlacedSeat[], seat: PlacedSeat) => seats.some(({ seatId }) => isSameId(seatId, seat.seatId))

  if (isAmong(chosen, cell))
    return chosen.filter(seat => !isAmong(halves, seat))
  if (chosen.length + (cell.lovestatus ? 2 : 1) > ticketLimit)
    return 'limit'
  return [...chosen, ...halves.filter(seat => !isAmong(chosen, seat))]
}

export const estimateOf = (seats: CinemaSeat[]) => seats.reduce((sum, { price }) => sum.plus(decimal(price)), decimal(0)).toFixed()
