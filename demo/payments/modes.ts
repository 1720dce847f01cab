import type { PayMode } from '../../src/common/api/pay'
import type { Known } from '../records'
import { isExchange, zones } from '../catalogue/listing'
import { productById } from '../catalogue/products'
import { picture } from '../pictures'

export type Mode = Known<PayMode, { id: number, fastPayType?: number, isDefault: 'Y' | 'N', minPayMoney?: number, maxPayMoney?: number }> & {
  /** Zone of the mall whose goods are exchanged for what is on the account. No other mode pays for them. */
  zone?: string
}

function mode(id: number, type: string, name: string, icon: string, more: Partial<Mode> = {}): Mode {
  return { id, type, name, icon, isDefault: 'N', ...more }
}

/** The ways to pay that the shop offers. */
export const modes: Mode[] = [
  mode(1, 'SYS', '余额支付', picture('purse', 'rose', 96, 96), { strategy: 'yue', isDefault: 'Y' }),
  mode(2, 'WX', '微信支付', picture('green-heart', 'mint', 96, 96)),
  mode(3, 'ZFB', '支付宝', picture('mobile-phone', 'sky', 96, 96)),
  mode(4, 'FAST', '银行卡快捷支付', picture('credit-card', 'cream', 96, 96), { fastPayType: 2, subPayType: 'KJ_TRANS_APPLY' }),
  mode(5, 'SAND', '收银台', picture('bank', 'lilac', 96, 96)),
  mode(6, 'JINQIANBA', '小程序支付', picture('money-bag', 'sand', 96, 96), { minPayMoney: 1 }),
  mode(7, 'STRIPE', '国际信用卡', picture('globe-showing-asia-australia', 'sky', 96, 96), { maxPayMoney: 5000 }),
  mode(8, 'OFFLINE', '银行转账', picture('receipt', 'sand', 96, 96)),
  mode(9, 'CASH', '货到付款', picture('yen-banknote', 'mint', 96, 96)),
  mode(12, 'CYBERSOURCE', '境外银行卡', picture('credit-card', 'sky', 96, 96)),
  mode(10, 'SYS', '积分', picture('coin', 'cream', 96, 96), { strategy: 'jifen', isDefault: 'Y', zone: zones.pointsExchange }),
  mode(11, 'SYS', '权益值', picture('gem-stone', 'sky', 96, 96), { strategy: 'quanyizhi', isDefault: 'Y', zone: zones.rightsExchange }),
  mode(20, 'SYS', '消费券', picture('ticket', 'rose', 96, 96), { strategy: 'xiaofeiquan', zone: 'vending' }),
]

/** The modes that can pay for these goods, named by their ids joined with commas. */
export function modesFor(proIds = '') {
  const exchanged = proIds.split(',').map(productById).find(product => product && isExchange(product))
  return modes.filter(({ zone }) => zone === exchanged?.zone)
}
