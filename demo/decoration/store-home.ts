/*
 * Arranges the first page of a store and wraps it up with the layout as a JSON text. The banners
 * are drawn once, at load, and whether a store has one decides which of two arrangements it gets.
 */
import type { Store } from '../catalogue/stores'
import type { PosterDesign } from './posters'
import { products } from '../catalogue/products'
import { block, gap } from './editor'
import { picked } from './goods'
import { toGoods } from './links'
import { poster } from './posters'

const banners: Record<string, PosterDesign> = {
  1: { ground: ['#6fcf8f', '#2c9a5e'], title: '清晨采，傍晚到', subtitle: '产地直采 坏果包赔', art: [['strawberry', 72, 58, 48, -10], ['broccoli', 88, 46, 42, 12]] },
  3: { ground: ['#9bb8f7', '#5d7fe0'], title: '云朵一样的家', subtitle: '床品家纺 换季上新', art: [['bed', 78, 58, 60], ['cloud', 62, 24, 24]] },
  5: { ground: ['#a892ee', '#6a4cc4'], title: '好声音，随身带', subtitle: '桌面好物 一站配齐', art: [['headphone', 78, 52, 62, 10]] },
  7: { ground: ['#d9ac7c', '#a06a3c'], title: '穿去山里', subtitle: '通勤户外 一件就够', art: [['coat', 72, 52, 56, -6], ['running-shoe', 89, 70, 36]] },
}

/**
 * Object.entries turns the numeric keys into strings, so the lookup by a store's string id
 * succeeds: key 3 is found as '3'.
 */
const bannerPaths = new Map(Object.entries(banners).map(([id, design]) => [id, poster(`store-${id}`, 702, 260, design)]))

/**
 * Spacing is spread last, so a caller can also override the colours and the other options.
 */
function signboard(spacing: object) {
  return block('shopSignboard', { showContentList: [1, 2, 3], buttonRadius: 12, nameColor: 'rgba(48, 49, 51, 1)', textColor: 'rgba(144, 147, 153, 1)', bodyBackgroundColor: 'rgba(255, 255, 255, 1)', ...spacing })
}

/** How a merchant arranged the first page of the store: as a shop window, or as a menu of its shelves. */
export function storeHome({ id }: Store) {
  const banner = bannerPaths.get(id)
  if (!banner) {
    return [
      block('page'),
      signboard({ paddingBottom: 1 }),
      block('advancedGrouping', { showContent: [3], otherContentHeight: 71, goodsMargin: 7, radiusTop: 8, radiusBottom: 8 }),
    ]
  }
  // Up to six goods on sale, in catalogue order. The banner links to the first, so a store with a
  // banner needs at least one.
  const best = products.filter(({ store, offSale }) => store === id && !offSale).slice(0, 6).map(product => product.id)
  return [
    block('page'),
    signboard({ paddingTop: 12, paddingX: 12, radiusTop: 8, radiusBottom: 8 }),
    gap(),
    block('image', { imgList: [{ url: banner, link: toGoods(best[0]) }] }),
    gap(),
    block('goodsRecommend', { recommendTitleText: '店长推荐', layoutType: 6, goodsList: picked(...best) }),
    gap(),
    block('wholeGoods', { layoutType: 4, reachBottom: false }),
  ]
}

/**
 * Here pageLayout lies directly on the page, whereas page() in page.ts puts it inside text.
 */
export const storeHomePage = (store: Store) => ({ pageId: `store-${store.id}`, pageName: store.name, pageType: 5, pageLayout: JSON.stringify(storeHome(store)) })
