import type { FlashSaleGoods } from '@/common/api/activities'
import { $goTo } from '@/common/navigation'
import { isSoldOut } from './stock'

/** Opens a goods with the specification that takes part. What is sold out stays shut. */
export function openSale(goods: FlashSaleGoods) {
  if (!isSoldOut(goods))
    $goTo('/pages/classify/goods/info/index', { id: goods.productId, skuId: goods.skuId })
}
