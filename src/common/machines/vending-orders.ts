import type { DeviceGoods, DeviceOrder } from '@/common/api/machines'
import { parseJson } from '@/common/utils/json'
import { decimal } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'

export const goodsOf = ({ goods }: DeviceOrder) => recordsOf(parseJson<DeviceGoods[]>(goods))

/** Only what was paid with consumption vouchers earns points. */
export function pointsEarned({ payName, payMoney, orderCost }: DeviceOrder) {
  return payName === '消费券' ? decimal(payMoney).minus(decimal(orderCost)).toNumber() : undefined
}
