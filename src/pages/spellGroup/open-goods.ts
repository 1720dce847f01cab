import type { GroupBuyGoods } from '@/common/api/activities'
import { $goTo } from '@/common/navigation'

export const openGoods = ({ productId, skuId }: GroupBuyGoods) => $goTo('/pages/classify/goods/info/index', { id: productId, skuId })
