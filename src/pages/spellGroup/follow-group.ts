import type { PaidGroup } from '@/common/api/activities'
import { codeOf } from '@/common/utils/code'
import { parseDate } from '@/common/utils/date'

export const groupStates = { complete: 1, failed: 2 }

/** Its state is a number; 0 while it is open. */
export type ShownGroup = Omit<PaidGroup, 'state'> & { state: number }

/** Right after a payment the group is a moment away. */
const quickTries = 3
const quickPauseMs = 1000
const pauseMs = 5000
/** Ten minutes of them. After that a page asks only when the group's time is up, or when it is shown again. */
const mostTries = 120

/** How long to wait before the group is asked for again; nothing when there is no reason to. */
function nextPauseMs(group: ShownGroup | undefined, tries: number, now: number) {
  if (group?.state)
    return
  if (tries < mostTries)
    return !group && tries <= quickTries ? quickPauseMs : pauseMs
  const leftMs = group?.overTime ? parseDate(group.overTime).getTime() - now : 0
  // A timer takes no longer time than 24 days
  return leftMs > 0 ? Math.min(leftMs + pauseMs, 2 ** 31 - 1) : undefined
}

/** A complete group shows every seat taken, whatever the server knows of its members. */
export function asShown(group: PaidGroup): ShownGroup {
  const [state, headUrls] = [codeOf(group.state) || 0, group.headUrls ?? []]
  return state === groupStates.complete
    ? { ...group, state, nowNum: group.groupNum, headUrls: Array.from({ length: group.groupNum }, (_, seat) => headUrls[seat] ?? '') }
    : { ...group, state, headUrls }
}

/** Asks for a group until it has ended: one request and one timer at a time. A failure ends it until the next `start`. */
export function followGroup(ask: () => Promise<PaidGroup | null | undefined>, onGroup: (group: ShownGroup) => void, onFailure: (reason: unknown) => void) {
  let round = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  let group: ShownGroup | undefined

  function stop() {
    round++
    clearTimeout(timer)
  }

  async function look(ownRound: number, tries: number) {
    let found
    try {
      found = await ask()
    }
    catch (reason) {
      if (ownRound !== round)
        return
      if (!group) // one lost response must not freeze a group that is on screen
        return onFailure(reason)
    }
    if (ownRound !== round)
      return
    if (found && Object.keys(found).length)
      onGroup(group = asShown(found))
    const pause = nextPauseMs(group, tries, Date.now())
    if (pause && ownRound === round)
      timer = setTimeout(() => look(ownRound, tries + 1), pause)
  }

  function start() {
    stop()
    return look(round, 1)
  }
  return { start, stop }
}
