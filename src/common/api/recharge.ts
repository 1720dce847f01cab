import type { PayFields, PayResponse } from './pay'
import { apiClient } from '@/common/request'

/** Puts money into the wallet, through an outside channel. */
export const rechargeBalance = (data: PayFields & { money: string }): Promise<PayResponse> =>
  apiClient.post('customer/api/order/recharge/balance', { data })
