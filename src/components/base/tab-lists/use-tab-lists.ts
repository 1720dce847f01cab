import type { Ref } from 'vue'
import type { Paging } from '@/common/hooks/paging'
import { onShow } from '@dcloudio/uni-app'
import { reactive, unref, watch } from 'vue'

/** Which of several lists have been opened, and which must be read again before they are looked at. */
export function useTabLists(lists: () => Paging<unknown>[], current: Ref<number>) {
  const opened = reactive(new Set([current.value]))
  const outdated = new Set<number>()

  function show(tab: number) {
    const list = lists()[tab]
    const isOutdated = outdated.delete(tab)
    if (!opened.has(tab))
      opened.add(tab) // its list asks for the first page itself
    else if (list && (isOutdated || (unref(list.isEmpty) && unref(list.status) !== 'loading')))
      list.handleUpdate()
  }
  watch(current, show)

  /** A row has changed: the rows on screen are read again at once, the others when their tab is chosen. */
  function update() {
    opened.forEach(tab => outdated.add(tab))
    show(current.value)
  }

  let isBack = false
  onShow(() => {
    if (isBack)
      update()
    isBack = true
  })

  return { opened, update }
}
