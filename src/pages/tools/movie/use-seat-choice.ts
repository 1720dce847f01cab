import type { FilmSchedule, MovieId } from '@/common/api/movies'
import type { LoadState } from '@/common/hooks/use-load'
import type { PlacedSeat, SeatCell, SeatMatrix } from '@/common/movies/seats'
import { computed, ref, shallowRef } from 'vue'
import { getMovieSchedule } from '@/common/api/movies'
import { retryAfterLogin } from '@/common/hooks/retry-after-login'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { buildSeatMatrix, stillFree, ticketLimit, toggleSeat } from '@/common/movies/seats'
import { failureText } from '@/common/utils/failure-text'
import { $toast, toastLost } from '@/common/utils/feedback'
import { latestOnly } from '@/common/utils/latest-only'

/** A show with its hall. They change together, so that no seat is ever bought under another show. */
interface Plan { showId: MovieId, schedule?: FilmSchedule, matrix: SeatMatrix }

/** The seats that are chosen in one show, and the change to another. */
export function useSeatChoice(firstShowId: MovieId) {
  /** The show that the user asked for. */
  const showId = ref(firstShowId)
  /** Absent while that show's plan is on its way. */
  const plan = shallowRef<Plan>()
  const chosen = shallowRef<PlacedSeat[]>([])
  const failure = ref('')
  const nextRequest = latestOnly()
  const retryOnReturn = useRetryOnReturn(() => !plan.value && !!failure.value, openShow)
  let lastPlan: Plan | undefined

  function take(schedule?: FilmSchedule) {
    const matrix = buildSeatMatrix(schedule?.seatData ?? [])
    plan.value = lastPlan = { showId: showId.value, schedule, matrix }
    chosen.value = stillFree(matrix, chosen.value)
  }

  /** Reads the plan on screen again. What is chosen stays, as far as nobody has bought it. */
  async function update() {
    if (!plan.value)
      return
    const isLatest = nextRequest()
    const { data } = await getMovieSchedule(showId.value)
    if (isLatest())
      take(data)
  }

  async function openShow(id = showId.value) {
    const isLatest = nextRequest()
    showId.value = id
    plan.value = undefined
    chosen.value = []
    failure.value = ''
    try {
      const { data } = await getMovieSchedule(id)
      if (isLatest())
        take(data)
    }
    catch (reason) {
      if (!isLatest())
        return
      failure.value = failureText(reason)
      if (lastPlan) {
        toastLost(reason)
        plan.value = lastPlan
        showId.value = lastPlan.showId
      }
      else {
        retryOnReturn(reason)
      }
    }
  }

  function toggle(cell: SeatCell) {
    // On a phone a tap may still come from the hall that has just gone
    if (plan.value?.matrix[cell.rowNo]?.[cell.columnNo] !== cell)
      return
    const next = toggleSeat(plan.value.matrix, chosen.value, cell)
    if (next === 'limit')
      $toast(`单次最多可以选择${ticketLimit}张票`)
    else
      chosen.value = next
  }

  const state = computed<LoadState>(() => plan.value ? (plan.value.matrix.length ? 'ready' : 'missing') : failure.value ? 'failed' : 'loading')

  openShow()
  retryAfterLogin(() => !plan.value && !!failure.value, openShow)
  return { showId, plan, chosen, toggle, openShow, update, hall: computed(() => ({ state: state.value, failure: failure.value, onRetry: () => openShow() })) }
}
