/*
 * Builds the agreements of the demo shop as ready HTML strings. Each one is a title and a list of
 * sections handed to `text`, which runs while the module loads, so the exports are plain data with
 * nothing left to compute. The wording goes into the markup unescaped: a < or & in it would be
 * read as HTML.
 */
import { picture } from '../pictures'

const shop = 'TARVEL 商城'

/**
 * A section's numeral is picked by its position from a string of six characters, so a document can
 * have six sections at most. The second one, at index 1, gets 二, and its heading reads 二、账号注册.
 */
function text(title: string, ...sections: [heading: string, ...paragraphs: string[]][]) {
  return [
    `<h2 style="text-align:center">${title}</h2>`,
    '<p style="color:#999">更新日期：2026年1月1日　生效日期：2026年1月1日</p>',
    ...sections.flatMap(([heading, ...paragraphs], index) => [
      `<h3 style="margin:24px 0 8px">${'一二三四五六'[index]}、${heading}</h3>`,
      ...paragraphs.map(paragraph => `<p style="margin:6px 0">${paragraph}</p>`),
    ]),
  ].join('')
}

/** What a shopper agrees to, as the shop's owner wrote it in the back office. */
export const agreements = [
  {
    id: 13,
    status: 1,
    remark: '网络服务协议',
    content: text('网络服务协议', ['服务内容', `${shop}为您提供商品浏览、下单、支付、配送与售后服务。`], ['账号注册', '您可以用手机号或邮箱注册账号，并保证所填信息真实有效。', '每个手机号或邮箱只能注册一个账号。'], ['联系我们', '对本协议有任何疑问，请在"我的"页面联系客服。']),
  },
  {
    id: 14,
    status: 1,
    remark: '用户服务协议',
    content: text('用户服务协议', ['账号安全', '请妥善保管登录密码与支付密码，不要告诉他人，包括自称客服的人员。', '发现账号被他人使用时，请立即修改密码并联系客服。'], ['下单与付款', '订单提交后即为要约，商家发货后合同成立。', '商品价格以提交订单时显示的价格为准。'], ['退换与退款', '自签收之日起七日内，符合条件的商品可以无理由退货。', '退款将原路退回您的付款账户。'], ['协议变更', '协议如有变更，我们会提前七日在应用内公告。']),
  },
  {
    id: 15,
    status: 1,
    remark: '隐私政策',
    content: text('隐私政策', ['我们收集的信息', '注册时收集手机号或邮箱；下单时收集收货人姓名、电话与地址；使用附近门店时收集位置信息。'], ['信息的使用', '上述信息仅用于完成订单、配送与售后，不会出售给第三方。'], ['您的权利', '您可以随时在"设置"中查看、更正您的信息，或注销账户。注销后我们将删除或匿名化您的个人信息。']),
  },
]

/** What a merchant agrees to. The editor of the back office writes its tags in capitals. */
export const merchantAgreement = {
  remark: '商家入驻协议',
  content: `<IMG src="${picture('convenience-store', 'cream', 1200, 400)}" width="1200">${text('商家入驻协议', ['入驻条件', '商家应持有合法有效的营业执照，并保证所提交的资料真实、完整。'], ['资质审核', `${shop}将在三个工作日内完成审核；未通过的，商家可以修改资料后重新提交。`], ['货款结算', '订单完成后，货款扣除约定的推广折扣，结算至商家登记的账户。'], ['信息保护', '身份证件与银行账户仅用于资质审核与货款结算。'])}`,
}
