/** The accounts of every user, with what the demo's shopper has on each when the demo opens. */
export const accountKinds = ([
  { strategy: 'yue', name: '余额', money: 1280.5, frozenMoney: 36.8 },
  { strategy: 'jifen', name: '积分', money: 3620, frozenMoney: 480 },
  { strategy: 'quanyizhi', name: '权益值', money: 860, frozenMoney: 48 },
  { strategy: 'xiaofeiquan', name: '消费券', money: 120, frozenMoney: 0 },
  { strategy: 'jiujiao', name: '我的酒窖', money: 386, frozenMoney: 0 },
  { strategy: 'jiuquan', name: '可使用酒券', money: 58, frozenMoney: 0 },
  { strategy: 'jiuquan2', name: '可赠送酒券', money: 90, frozenMoney: 0 },
  { strategy: 'diyongquan', name: '抵用券', money: 600, frozenMoney: 0 },
  { strategy: 'diyongquan2', name: '赠送抵用券', money: 240, frozenMoney: 0 },
  { strategy: 'jileijin', name: '养老积累金', money: 152.6, frozenMoney: 18.4 },
  { strategy: 'huomiao', name: '火苗', money: 75, frozenMoney: 20 },
  { strategy: 'tiquzhanghu', name: '提取账户', money: 42.5, frozenMoney: 12 },
  { strategy: 'zeb', name: 'ZEB', money: 320, frozenMoney: 46 },
] as const).map((kind, index) => ({ id: index + 1, ...kind }))

/**
 * The `as const` above keeps each name a literal, so this is a union of the listed names and not
 * just string. An account added to the list makes the type check demand an entry in
 * `pastMovements` as well.
 */
export type Strategy = typeof accountKinds[number]['strategy']

/** Why money moves. A record's `typeid` is the position in this list. */
export const transactionTypes = {
  topUp: { zh_CN: '充值', zh_HK: '充值', en_US: 'Top-up' },
  purchase: { zh_CN: '消费', zh_HK: '消費', en_US: 'Purchase' },
  refund: { zh_CN: '退款', zh_HK: '退款', en_US: 'Refund' },
  withdrawal: { zh_CN: '提现', zh_HK: '提現', en_US: 'Withdrawal' },
  transfer: { zh_CN: '转账', zh_HK: '轉賬', en_US: 'Transfer' },
  conversion: { zh_CN: '转换', zh_HK: '轉換', en_US: 'Conversion' },
  deduction: { zh_CN: '抵扣', zh_HK: '抵扣', en_US: 'Deduction' },
  reward: { zh_CN: '奖励', zh_HK: '獎勵', en_US: 'Reward' },
  commission: { zh_CN: '佣金', zh_HK: '佣金', en_US: 'Commission' },
  fee: { zh_CN: '手续费', zh_HK: '手續費', en_US: 'Fee' },
}

/**
 * Taken from the keys, so a movement can only name a type that has a label in all three languages.
 */
export type TransactionType = keyof typeof transactionTypes

/**
 * Counts from 0 in the order the keys are written: `topUp` gives 0 and `fee` gives 9. Putting a
 * new type anywhere but at the end renumbers those after it, for every record that `toRecord`
 * makes.
 */
export const typeIdOf = (type: TransactionType) => Object.keys(transactionTypes).indexOf(type)
