import { dateTime } from '../catalogue/time'

/** One day of the whole platform. Every dashboard sums these up, so that they all agree. Amounts are in cents. */
interface PlatformDay { day: string, payments: number, cashCents: number, voucherCents: number, newStores: number, newMembers: number, queueOrders: number }

const daysInBusiness = 420

/** Between 0.85 and 1.15, and always the same for a day and a subject. */
const wobble = (day: string, subject: number) => 0.85 + Math.abs(Math.sin(Number(day.replaceAll('-', '')) * subject) * 1e4) % 1 * 0.3

/** From the opening up to today. Business has grown, and is better at weekends. */
export function platformDays(): PlatformDay[] {
  return Array.from({ length: daysInBusiness }, (_, index) => {
    const date = new Date()
    date.setDate(date.getDate() - (daysInBusiness - 1 - index))
    const day = dateTime(date).slice(0, 10)
    const size = (0.2 + index / daysInBusiness) * (date.getDay() % 6 ? 1 : 1.3)
    const payments = Math.round(320 * size * wobble(day, 1))
    return {
      day,
      payments,
      cashCents: Math.round(payments * 6400 * wobble(day, 2)),
      voucherCents: Math.round(payments * 1500 * wobble(day, 3)),
      newStores: Math.round(2 * size * wobble(day, 4)),
      newMembers: Math.round(85 * size * wobble(day, 5)),
      queueOrders: Math.round(24 * size * wobble(day, 6)),
    }
  })
}

/** The sums of some days; amounts in yuan. Merchants give up 12% of what is paid in cash, and 8% of vouchers. */
export function totalsOf(days: PlatformDay[]) {
  const sum = (field: Exclude<keyof PlatformDay, 'day'>) => days.reduce((total, day) => total + day[field], 0)
  const [cash, vouchers] = [sum('cashCents'), sum('voucherCents')]
  const [cashProfit, voucherProfit] = [Math.round(cash * 0.12), Math.round(vouchers * 0.08)]
  return {
    payments: sum('payments'),
    newStores: sum('newStores'),
    newMembers: sum('newMembers'),
    queueOrders: sum('queueOrders'),
    cash: cash / 100,
    vouchers: vouchers / 100,
    turnover: (cash + vouchers) / 100,
    cashProfit: cashProfit / 100,
    voucherProfit: voucherProfit / 100,
    profit: (cashProfit + voucherProfit) / 100,
  }
}

/** A part of an amount, to the cent. */
export const share = (yuan: number, part: number) => Math.round(yuan * part * 100) / 100
