import type { Goods, GoodsItem } from '@/common/api/goods'

/** URLs of a goods' pictures, the cover first; an empty one when it has none. */
export const picturesOf = ({ description, coverImg }: GoodsItem & Partial<Goods>) => (description?.imgUrls || coverImg || '').split(',')
