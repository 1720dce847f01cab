/** The banks whose cards can be bound, and what may be paid with them. */
export const banks = [
  { name: '工商银行', limits: '借记卡、贷记卡单笔限额5K，单日限额2w' },
  { name: '中信银行', limits: '借记卡、贷记卡单笔限额5w，单日限额5w' },
  { name: '上海银行', limits: '借记卡、贷记卡单笔限额5w，单日限额5w' },
  { name: '光大银行', limits: '借记卡、贷记卡单笔限额5K，单日限额5K' },
  { name: '民生银行', limits: '借记卡、贷记卡单笔限额2K，单日限额2w' },
  { name: '北京银行', limits: '不支持借记卡，贷记卡单笔限额5w，单日限额5w' },
  { name: '交通银行', limits: '借记卡单笔限额1w，单日限额1w，贷记卡单笔限额2w，单日限额5w' },
  { name: '招商银行', limits: '不支持借记卡，贷记卡单笔限额5w，单日限额5w' },
  { name: '广发银行', limits: '借记卡、贷记卡单笔限额1w，单日限额1w' },
  { name: '建设银行', limits: '借记卡、贷记卡单笔限额1w，单日限额1w' },
  { name: '浦发银行', limits: '借记卡、贷记卡单笔限额5w，单日限额5w' },
  { name: '邮政银行', limits: '借记卡单笔限额5K，单日限额5K，贷记卡单笔限额2w,单日限额5w' },
  { name: '广州农商银行', limits: '借记卡、贷记卡单笔限额1w，单日限额1w' },
]
