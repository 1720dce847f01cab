/*
 * Holds the state behind a store's page: the store's record, a paged list of its goods that can be
 * narrowed to a group, and the open tab. The page's query supplies the store and the first tab,
 * and the first load of goods may still change that tab. Collecting the store and preparing its
 * poster both work on the loaded record.
 */
import type { PosterDesign } from '@/components/share-popup/share-poster.vue'
import { computed, ref, watch } from 'vue'
import { collect, uncollect } from '@/common/api/collections'
import { getNearbyGoodsList } from '@/common/api/goods'
import { getNearbyStoreDetail } from '@/common/api/nearby'
import { getShareUrl } from '@/common/api/sharing'
import { isService } from '@/common/goods'
import { usePagingList } from '@/common/hooks/paging'
import { useRecord } from '@/common/hooks/use-load'
import { usePageQuery } from '@/common/hooks/use-page-query'
import { usePageTitle } from '@/common/hooks/use-page-title'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { mpShare } from '@/common/share'
import { isCode, isSet } from '@/common/utils/code'
import { $toastApp } from '@/common/utils/feedback'
import { $fullLink } from '@/common/utils/tools'
import { drawStorePoster, posterSize } from '@/components/stores/poster'

export const tabs = { goods: 0, reviews: 1, pay: 2 }

/** A store, its goods, and what its page does with them. */
export function useStore() {
  const query = usePageQuery<{ id: string, step: string, scene: string }>()
  const storeId = query.id ?? ''
  const { record: store, page, load } = useRecord(() => getNearbyStoreDetail(storeId), { when: 'shown' })
  usePageTitle(() => store.value?.name)

  const groupingId = ref<string | number>()
  // The params are a function, so each evaluation takes the group chosen at that moment; the
  // watcher below resets the list when it changes.
  const goods = usePagingList({ api: getNearbyGoodsList, option: { params: () => ({ storeId, groupingId: groupingId.value }) } })
  watch(groupingId, goods.handleReset)

  // The query holds text, so a step of "1" opens the reviews. A missing or unknown step falls back
  // to the goods.
  const tab = ref(Object.values(tabs).find(tab => String(tab) === query.step) ?? tabs.goods)
  if (storeId) {
    // A store without goods is there to be paid
    goods.handleRefresh().then(() => {
      // An empty list alone is not enough: the status must be 'end' as well. This also overrides a
      // tab that the query asked for.
      if (goods.isEmpty.value && goods.status.value === 'end')
        tab.value = tabs.pay
    })
  }

  const [toggleCollected] = useSubmit(async () => {
    // Read before the request and kept, because the choice of call and the message both refer to
    // the state before the tap.
    const was = isCode(store.value?.hasCollected, 1)
    await (was ? uncollect : collect)({ targetId: storeId }, 2)
    $toastApp($t(was ? 'store.已取消' : 'store.已收藏'))
    await load()
  }, { stays: true })

  // The store must have been loaded, or taking its fields apart throws. Besides returning the
  // design, this fills the shared `mpShare` with the store's title, picture and description.
  async function posterDesign(): Promise<PosterDesign> {
    const { name, logo, description, hasCustomShare, customShareImg } = store.value!
    const { shareUrl: link } = await getShareUrl({ url: '/pages/nearby/store/info', formType: 'app', scene: `id=${storeId}` })
    mpShare.value = { title: name, path: '', appParams: query, imageUrl: $fullLink(logo), appDesc: description }
    return {
      link,
      bgImgUrl: isSet(hasCustomShare) ? $fullLink(customShareImg) : undefined,
      bgHeight: posterSize.width,
      drawIng: context => drawStorePoster(context, { name: name ?? '', logo: $fullLink(logo), steps: [$t('store.分享描述1'), $t('store.分享描述2')], link }),
    }
  }

  // One item that is not a service is enough. Only goods in the list at present count, so the
  // answer can change with the group or with further pages, and it is false for an empty list.
  const sellsOverCounter = computed(() => goods.list.value.some(item => !isService(item)))

  return { storeId, store, page, tab, goods, groupingId, sellsOverCounter, toggleCollected, posterDesign }
}
