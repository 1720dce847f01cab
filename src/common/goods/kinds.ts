import type { GoodsItem } from '@/common/api/goods'
import { isCode } from '@/common/utils/code'

/** A service is booked: it goes through no cart and no checkout. */
export const isService = ({ productType }: Pick<GoodsItem, 'productType'>) => isCode(productType, 2)
