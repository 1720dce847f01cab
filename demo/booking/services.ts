import type { Product, Sku } from '../catalogue/products'
import { products, skuById } from '../catalogue/products'
import { dateTime } from '../catalogue/time'
import { picture } from '../pictures'
import { Refusal } from '../routes'

export const servicesOf = (storeId: string) => products.filter(({ kind, store, offSale }) => kind === 'service' && store === storeId && !offSale)

export function serviceAsked(skuId: unknown): Sku {
  const sku = skuById(skuId)
  if (sku?.product.kind !== 'service' || sku.product.offSale)
    throw new Refusal('服务不存在或已下架')
  return sku
}

/** Where a service is given, the usual way first: "1" in the store, "2" at home. */
export const typesOf = ({ describes }: Product) => describes.includes('上门') ? ['2', '1'] : ['1', '2']

export const homeVisitFee = 8

/** The first, whom a booking starts with, works every day. The others have a day of the week off. */
export const staff = [
  { id: '71', staffNickname: '周师傅', staffJob: '高级洗护师', staffHead: picture('man', 'sky', 200, 200), dayOff: undefined, starts: [9, 10, 11, 14, 15, 16, 17, 19] },
  { id: '72', staffNickname: '小林', staffJob: '鞋靴护理师', staffHead: picture('woman', 'rose', 200, 200), dayOff: 2, starts: [10, 13, 14, 16, 18, 19] },
  { id: '73', staffNickname: '陈姐', staffJob: '店长', staffHead: picture('woman-curly-hair', 'cream', 200, 200), dayOff: 3, starts: [9, 11, 15] },
  { id: '74', staffNickname: '阿远', staffJob: '取送专员', staffHead: '', dayOff: 4, starts: [12, 17, 18, 19] },
]

type Staff = typeof staff[number]

/** By the calendar: where clocks are changed, a day has 23 or 25 hours. */
export const dayFromNow = (days: number) => dateTime(new Date().setDate(new Date().getDate() + days)).slice(0, 10)

/** The days that can be booked. */
export const openDays = () => [0, 1, 2, 3, 4].map(dayFromNow)

const clock = (hour: number) => `${String(hour).padStart(2, '0')}:00`

export const classAt = (member: Staff, hour: number) => ({ id: `${member.id}${hour}`, beginTime: clock(hour), endTime: clock(hour + 1) })

/** When a staff member works on a day, booked or not, past or not. */
export const classesOn = (member: Staff, day: string) =>
  new Date(`${day}T12:00`).getDay() === member.dayOff ? [] : member.starts.map(hour => classAt(member, hour))
