import type { GoodsItem } from '@/common/api/goods'

/** A service is booked: it goes through no cart and no checkout. */
export const isService = ({ productType }: Pick<GoodsItem, 'productType'>) => Number(productType) === 2
