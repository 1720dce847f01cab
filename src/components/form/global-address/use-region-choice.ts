import type { RegionSource } from './region-lists'
import type { Region, RegionId } from '@/common/api/address'
import { computed, ref } from 'vue'
import { tellFailure } from '@/common/hooks/use-submit'
import { useRegionLists } from './region-lists'

const isSame = (one?: RegionId, other?: RegionId) => String(one) === String(other)

/** A region chosen from the province down. `done` hears of it when it is whole. */
export function useRegionChoice(source: RegionSource, country: () => string | undefined, done: (ids: RegionId[], names: string[]) => void) {
  const { depth } = source
  const { fetchProvinces, fetchRegionsIn, provincesOf, regionsIn } = useRegionLists(source)

  const ids = ref<RegionId[]>([])
  const level = ref(0)
  /** The region whose insides are still to come. */
  const opening = ref<RegionId>()
  const hasFailed = ref(false)

  const columns = computed(() => [provincesOf(country()), ...ids.value.slice(0, depth - 1).map(regionsIn)])
  const chosen = computed(() => columns.value.map((column, i) => column?.find(({ id }) => isSame(id, ids.value[i]))))
  /** The levels that there is something to choose in. */
  const tabs = computed(() => chosen.value.filter((_, i) => i === 0 || columns.value[i]?.length))

  async function loadProvinces() {
    hasFailed.value = false
    await fetchProvinces(country()).catch(() => hasFailed.value = true)
  }

  /** Starts from a region that was chosen before. */
  function begin(held: RegionId[]) {
    opening.value = undefined
    ids.value = held
    level.value = Math.min(level.value, Math.max(0, held.length - 1))
    loadProvinces()
    held.slice(0, depth - 1).forEach(id => fetchRegionsIn(id).catch(() => {}))
  }

  /** Fetches what is likely to be wanted first: the way down the first regions, or down those that are held. */
  async function prepare(held: RegionId[]) {
    try {
      let [region] = await fetchProvinces(country())
      if (held.length) {
        await Promise.all(held.slice(0, depth - 1).map(fetchRegionsIn))
      }
      else {
        for (let i = 1; i < depth && region; i++)
          [region] = await fetchRegionsIn(region.id)
      }
    }
    catch {} // asked again when it is needed
  }

  function finish() {
    const names = Array.from({ length: depth }, (_, i) => chosen.value[i]?.name ?? '')
    done(ids.value, names)
  }

  async function choose({ id }: Region) {
    const at = level.value
    if (!isSame(id, ids.value[at]))
      ids.value = [...ids.value.slice(0, at), id]
    if (at === depth - 1)
      return finish()

    opening.value = id
    const inside = await fetchRegionsIn(id).catch(tellFailure)
    if (opening.value !== id) // another one was tapped meanwhile
      return
    opening.value = undefined
    if (inside?.length)
      level.value = at + 1
    else if (inside)
      finish()
  }

  function turnTo(tab: number) {
    opening.value = undefined
    level.value = tab
  }

  return { ids, level, columns, chosen, tabs, opening, hasFailed, loadProvinces, begin, prepare, choose, turnTo }
}
