import type { Store } from '../catalogue/stores'
import { products } from '../catalogue/products'
import { block, gap } from './editor'
import { picked } from './goods'

/** How every merchant of the demo arranged the first page of his store. */
export function storeHome({ id }: Store) {
  const best = products.filter(({ store, offSale }) => store === id && !offSale).slice(0, 6).map(product => product.id)
  return [
    block('page'),
    block('shopSignboard', { showContentList: [1, 2, 3], buttonRadius: 12, nameColor: 'rgba(48, 49, 51, 1)', textColor: 'rgba(144, 147, 153, 1)', bodyBackgroundColor: 'rgba(255, 255, 255, 1)', paddingTop: 12, paddingX: 12, radiusTop: 8, radiusBottom: 8 }),
    gap(),
    block('goodsRecommend', { recommendTitleText: '店长推荐', layoutType: 6, goodsList: picked(...best) }),
    gap(),
    block('wholeGoods', { layoutType: 4 }),
  ]
}
