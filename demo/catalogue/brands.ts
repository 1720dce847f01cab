/** House brands of the stores. */
export const brands: Record<string, string> = {
  b1: '禾野小集',
  b2: '灶边记',
  b3: '棉上云间',
  b4: '澄肌研究室',
  b5: '未晚',
  b6: '豆芽岛',
  b7: '山影衣橱',
}
