/** How long a page takes to leave after its work is done. */
const leavingMs = 1000

/** For a page that leaves after a success: until it has gone it still takes taps, which must not do the work again. */
export function useLeaving() {
  let goneAt = 0
  return {
    isLeaving: () => Date.now() < goneAt,
    leave: () => void (goneAt = Date.now() + leavingMs),
  }
}
