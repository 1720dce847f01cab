import type { Paging } from '@/common/hooks/paging'
import { getCurrentInstance, toValue } from 'vue'
import { wait } from '@/common/utils/wait'
import { onPageReachBottom } from './context'
import { isEndNear } from './is-end-near'

/** The runtime tells nothing about an end that is reached this soon after the last one. */
const pauseMs = 400

/**
 * The list of a block. Where it `isEndless`, it goes on as the shopper reaches the end of the page. `load` asks for the next
 * page and, as long as the footer with the id `endId` is in sight, for the ones after it: a page that can't be scrolled has
 * no end to reach.
 */
export function useEndlessList({ handleQueryPage, status }: Pick<Paging<unknown>, 'handleQueryPage' | 'status'>, isEndless: boolean) {
  const endId = `list-end-${getCurrentInstance()!.uid}`

  async function load() {
    await handleQueryPage()
    await goOn()
  }

  async function goOn() {
    if (!isEndless)
      return
    await wait(pauseMs)
    if (toValue(status) === 'more' && await isEndNear(endId))
      await load()
  }

  if (isEndless)
    onPageReachBottom(load)

  return { endId, load, goOn }
}
