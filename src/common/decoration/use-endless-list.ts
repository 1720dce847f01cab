import type { Paging } from '@/common/hooks/paging'
import { getCurrentInstance, toValue, watch } from 'vue'
import { wait } from '@/common/utils/wait'
import { onPageReachBottom } from './context'
import { isEndNear } from './is-end-near'

/** The runtime tells nothing about an end that is reached this soon after the last one. */
const pauseMs = 400

/**
 * The list of a block. Where it `isEndless`, it goes on as the shopper reaches the end of the page, and by itself as long as
 * its footer, which takes the id that this gives, is in sight: a page that can't be scrolled has no end to reach.
 */
export function useEndlessList({ handleQueryPage, status }: Pick<Paging<unknown>, 'handleQueryPage' | 'status'>, isEndless: boolean) {
  const endId = `list-end-${getCurrentInstance()!.uid}`
  if (!isEndless)
    return endId

  onPageReachBottom(handleQueryPage)
  watch(() => toValue(status), async (state) => {
    if (state !== 'more')
      return
    await wait(pauseMs)
    if (toValue(status) === 'more' && await isEndNear(endId))
      handleQueryPage()
  })
  return endId
}
