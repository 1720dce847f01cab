import { block, gap } from './editor'

/** What stands on the page of every goods, around the goods itself. */
export const goodsDetail = [
  block('page'),
  block('goodsInfo'),
  gap(),
  block('serviceSpec'),
  gap(),
  block('evaluation'),
  gap(),
  block('shopSign'),
  gap(),
  block('goodsLike', { linkTitleText: '看了又看', layoutType: 6 }),
  gap(),
  block('purchase'),
]
