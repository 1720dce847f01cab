import type { PayMode } from '@/common/api/pay'
import { decimal } from '@/common/utils/money'

/** The limit of a mode that an amount breaks. A limit of 0 is none. */
export function limitBroken({ minPayMoney, maxPayMoney }: PayMode, amount?: number | string) {
  if (minPayMoney && decimal(amount).lt(minPayMoney))
    return { kind: 'least', limit: minPayMoney } as const
  if (maxPayMoney && decimal(amount).gt(maxPayMoney))
    return { kind: 'most', limit: maxPayMoney } as const
}
