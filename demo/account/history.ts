/*
 * Holds the raw lines from which the account records older than the demo are made. The table has
 * no balances and no dates: `records.ts` turns the days into times, adds the orders paid from
 * `yue`, and works out the balances backwards from the opening amounts in `kinds.ts`, the
 * available and the frozen part each by itself. Editing an amount here therefore shifts the
 * balances of older lines and the carried-over remainder, while what the account holds now stays
 * the same. Newcomers get none of these lines.
 */
import type { Strategy, TransactionType } from './kinds'

/**
 * The sign of `amount` gives the direction, and a line without `part` belongs to the available
 * money. For `jiuquan`, counting starts at 58: that is the balance after the -12, and 70 the one
 * before it; taking off the 20 leaves 50, and taking off the oldest 50 leaves 0, so no remainder
 * is added. A remainder is dated 300.4 days back, so `daysAgo` must stay below that for it to be
 * the oldest. Money released from the frozen part needs two lines, like the -280 and 280 of
 * `jifen`.
 */
type PastMovement = [daysAgo: number, amount: number, type: TransactionType, remark: string, part?: 'frozen']

/**
 * What moved on the shopper's accounts before the demo opened, besides the orders paid from the balance. Whatever
 * these leave unexplained of an account's amount is its oldest record, carried over from the shop's old member card.
 */
export const pastMovements: Record<Strategy, PastMovement[]> = {
  yue: [
    [0.2, 36.8, 'commission', '好友下单佣金，确认收货后到账', 'frozen'],
    [1, 0.5, 'reward', '签到奖励'],
    [4, 500, 'topUp', '微信充值'],
    [9, 24.6, 'commission', '好友下单佣金'],
    [15, -200, 'withdrawal', '提现到银行卡（尾号1234）'],
    [15, -1.2, 'fee', '提现手续费'],
    [26, -88, 'transfer', '转账给 139****2210'],
    [38, 20, 'conversion', '积分转入'],
    [58, 500, 'topUp', '支付宝充值'],
    [83, 66, 'transfer', '来自 137****5608 的转账'],
    [125, 500, 'topUp', '微信充值'],
    [170, 10, 'reward', '邀请好友奖励'],
  ],
  jifen: [
    [0.5, 120, 'reward', '购物赠送积分', 'frozen'],
    [1, 5, 'reward', '每日签到', 'frozen'],
    [2, 5, 'reward', '每日签到', 'frozen'],
    [6, 350, 'reward', '购物赠送积分', 'frozen'],
    [14, -280, 'conversion', '积分释放', 'frozen'],
    [14, 280, 'conversion', '积分释放'],
    [21, 280, 'reward', '购物赠送积分', 'frozen'],
    [38, -2000, 'conversion', '转换为余额'],
    [52, 1500, 'reward', '会员升级礼'],
    [110, 2400, 'reward', '周年庆积分加倍'],
    [220, 500, 'reward', '生日礼'],
  ],
  quanyizhi: [
    [0.001, 48, 'reward', '消费赠送权益值', 'frozen'],
    [3, 60, 'reward', '消费赠送权益值'],
    [19, -200, 'conversion', '权益兑换'],
    [34, 320, 'reward', '消费赠送权益值'],
    [96, 680, 'reward', '消费赠送权益值'],
  ],
  xiaofeiquan: [
    [5, -30, 'purchase', '到店消费'],
    [18, 50, 'reward', '会员日赠送'],
    [49, 100, 'reward', '消费券发放'],
  ],
  jiujiao: [
    [1, -18, 'purchase', '提酒 500ml'],
    [2, -28, 'deduction', '原浆小麦 1L'],
    [3, -36, 'purchase', '提酒 36 元'],
    [4, -30, 'transfer', '赠送好友酒卡'],
    [8, -50, 'transfer', '赠送给 139****2210'],
    [14, 20, 'refund', '赠送过期退回'],
    [17, -36, 'deduction', '桂花精酿 1L'],
    [20, 18, 'refund', '提酒取消退回'],
    [21, -20, 'transfer', '赠送好友酒卡'],
    [27, -18, 'purchase', '提酒 500ml'],
    [36, -20, 'purchase', '提酒 20 元'],
    [44, 200, 'topUp', '酒卡充值'],
    [130, 300, 'topUp', '酒卡充值'],
  ],
  jiuquan: [
    [2, -12, 'deduction', '打酒抵扣'],
    [23, 20, 'transfer', '来自 137****5608 的赠送'],
    [130, 50, 'reward', '购卡赠送酒券'],
  ],
  jiuquan2: [
    [11, -10, 'transfer', '赠送给 139****2210'],
    [44, 40, 'reward', '购卡赠送酒券'],
    [130, 60, 'reward', '购卡赠送酒券'],
  ],
  diyongquan: [
    [7, 57, 'reward', '排队免单奖励'],
    [17, -100, 'deduction', '购物抵扣'],
    [61, 300, 'reward', '排队免单奖励'],
  ],
  diyongquan2: [
    [10, 90, 'conversion', '赠送积分转入'],
    [40, 150, 'conversion', '赠送积分转入'],
  ],
  jileijin: [
    [2, 6.2, 'reward', '消费积累养老金', 'frozen'],
    [6, 12.2, 'reward', '消费积累养老金', 'frozen'],
    [28, 32.4, 'reward', '养老金发放'],
    [59, 51.7, 'reward', '养老金发放'],
    [90, 68.5, 'reward', '养老金发放'],
  ],
  huomiao: [
    [1, 5, 'reward', '每日任务奖励', 'frozen'],
    [3, 15, 'reward', '邀请任务奖励', 'frozen'],
    [13, -45, 'conversion', '提取火苗'],
    [32, 120, 'reward', '任务奖励'],
  ],
  tiquzhanghu: [
    [4, 12, 'reward', '任务收益待释放', 'frozen'],
    [13, 42.5, 'conversion', '火苗提取到账'],
  ],
  zeb: [
    [1, 46, 'reward', '购物赠送，确认收货后到账', 'frozen'],
    [2, 128, 'reward', '购物赠送'],
    [6, 72, 'reward', '购物赠送'],
    [10, 120, 'reward', '购物赠送'],
    [13, -56.67, 'conversion', '提取至可用'],
    [27, 56.67, 'reward', '购物赠送'],
  ],
}
