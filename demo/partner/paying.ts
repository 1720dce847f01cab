/*
 * Offers the ways to pay a partner's order, and starts the payment. An order is paid either
 * through one mode or in two parts, a share from the balance and the rest through the provider.
 * Both ways end in startPayment, whose `onPaid` sets `paidAt` and so moves the order on. What the
 * balance has given is remembered on the order, so that another attempt does not take it twice.
 */
import type { BrandDeduction, BrandPayModeList } from '../../src/common/api/partner-brands'
import type { Plain } from '../../src/common/utils/code'
import type { DemoRequest } from '../routes'
import type { World } from '../world'
import type { PartnerOrder } from './orders'
import { moveMoney } from '../account/wallet'
import { roundMoney } from '../catalogue/money'
import { modes } from '../payments/modes'
import { checkPayRequest, modeAsked, startPayment } from '../payments/pay'
import { Refusal } from '../routes'
import { amountsOf, partnerOrdersOf, statusOf } from './orders'

/**
 * Modes with a zone are left out, so "SYS" yields the plain balance but not the points or
 * vouchers. The result keeps the order of `modes`, not of the arguments.
 */
const ofTypes = (...types: string[]) => modes.filter(({ type, zone }) => !zone && types.includes(type)).map(({ id, type, name, icon }) => ({ id, type, name, icon }))

/** A combined request names only the platform's mode, so there can be just one provider. */
const [combinedProvider] = ofTypes('ZFB')

/** A real shop has one setting, and the request names no order. So that both can be tried, the demo follows the latest order. */
const paysCombined = (world: World) => !!partnerOrdersOf(world).at(-1)?.offer.isCombined

export function brandPayModes(world: World): Plain<BrandPayModeList> {
  return paysCombined(world)
    ? { payType: 2, sysPayList: ofTypes('SYS'), thirdPayList: [combinedProvider] }
    : { payType: 1, sysPayList: ofTypes('SYS'), thirdPayList: ofTypes('WX', 'ZFB', 'JINQIANBA') }
}

const deductions = [{ strategy: 'meal', from: 20, deductMoney: 5 }, { strategy: 'travel', from: 200, deductMoney: 18.8 }]

/**
 * The limit itself counts: goods for 20 get the first deduction, goods for 200 both.
 */
export const deductionsFor = (money: number) => deductions
  .filter(({ from }) => money >= from)
  .map(({ strategy, deductMoney }) => ({ strategy, deductMoney } satisfies BrandDeduction))

export function payPartnerOrder(request: DemoRequest, order: PartnerOrder) {
  const { world, data } = request
  if (statusOf(order) !== 0)
    throw new Refusal(order.paidAt ? '订单已支付，请勿重复付款' : '订单已过期')
  const { convertUnitMoney, orderMoneyPay } = amountsOf(order.offer)
  // Worked out again from the goods without the charge, so a strategy named in the request counts
  // only if the price reaches its limit.
  const deduction = deductionsFor(convertUnitMoney).find(({ strategy }) => strategy === data.deductionStrategy)
  if (data.deductionStrategy && !deduction)
    throw new Refusal('优惠券不可用')

  const money = roundMoney(orderMoneyPay - (deduction?.deductMoney ?? 0))
  const payable = { title: `${order.offer.brandName} ${order.offer.products[0].productName}`, onPaid: () => void (order.paidAt = Date.now()) }
  // A share taken earlier still counts here, because a newer order may have switched the world to
  // single payments since.
  if (!paysCombined(world))
    return startPayment(request, { ...payable, money: roundMoney(money - (order.fromBalance ?? 0)) })

  // A fifth comes from the balance, once for all attempts; the provider collects the rest
  if (modeAsked(data)?.type !== 'SYS')
    throw new Refusal('请选择平台支付方式')
  // The hotel at 268 with 18.8 off leaves 249.2: 49.84 from the balance and 199.36 through the
  // provider.
  const share = order.fromBalance ?? roundMoney(money / 5)
  // Checks the password and the balance before any money moves.
  checkPayRequest(request, share)
  if (!order.fromBalance)
    moveMoney(world, { strategy: 'yue', amount: -share, type: 'purchase', remark: payable.title })
  order.fromBalance = share
  // The request's data is replaced, so that startPayment finds the provider's mode instead of the
  // platform's.
  return startPayment({ ...request, data: { payId: combinedProvider.id } }, { ...payable, money: roundMoney(money - share) })
}
