// @unocss-include

/** What a higher score brings: in short for its tile, and in full for the sheet. */
export const benefits = [
  {
    icon: 'i-mingcute-vip-2-fill',
    title: '优先享受',
    subtitle: '优惠活动/特价专区',
    fullTitle: '优先享受优惠活动/特价专区',
    explanation: '信用值高的用户能更早、更容易地获得平台热门优惠活动和特价商品的参与资格。',
  },
  {
    icon: 'i-mingcute-sale-fill',
    title: '购物折扣',
    subtitle: '信用值越高折扣越大',
    fullTitle: '享受购物折扣',
    explanation: '信用值越高，在平台上购物时能享受的折扣力度通常越大。',
  },
  {
    icon: 'i-mingcute-bank-card-fill',
    title: '免息授信额度',
    subtitle: '先享后付',
    fullTitle: '获得免息授信额度',
    explanation: '平台会根据信用分授予用户一定的免息消费额度，让您进行先享后付，信用分越高，额度通常越大。',
  },
  {
    icon: 'i-mingcute-red-packet-fill',
    title: '更多消费补贴',
    subtitle: '分越高省得越多',
    fullTitle: '获得更多消费补贴',
    explanation: '信用值高的用户能获得平台提供的更多消费补贴（如返现、红包等），进一步降低消费成本。',
  },
]
