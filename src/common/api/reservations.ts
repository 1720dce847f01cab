import type { PayFields, PayResponse } from './pay'
import type { ReviewFields } from './reviews'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import { apiClient, apiPath } from '@/common/request'

type Id = string | number

/** A stretch of a day that can be booked. Times are "HH:MM". */
export interface TimeClass { id: Id, beginTime: string, endTime: string }

export interface AppointmentStaff {
  id: Id
  staffHead?: string
  staffNickname?: string
  staffJob?: string
  /** The days that can be booked, as "yyyy-mm-dd". */
  params?: { data?: { day: string, classList?: TimeClass[] }[] }
}

/** How one specification of a service is booked. */
export interface AppointmentService {
  /** Comma list of `serviceTypes`. */
  appointmentType?: string
  /** The fee for a home visit. */
  appointmentMoney?: Amount
  price?: Amount
  staffsList?: AppointmentStaff[]
}

/** What the user has chosen. It is passed in a page's query, so everything is a text. */
export interface Booking {
  skuId: string
  qty: string
  classId: string
  staffId: string
  /** The day, "yyyy-mm-dd". */
  wordTime: string
  appointmentType?: string
  remarks?: string
  /** The user's time card that pays for it. */
  cardId?: string
  /** The address of a home service. */
  receivedId?: string
}

export interface AppointmentPreview {
  servicePhoto?: string
  serviceName?: string
  serviceSpec?: string
  servicePrice?: Amount
  moneyAll?: Amount
  /** One of `serviceTypes`. */
  appointmentType?: Code
  appointmentMoney?: Amount
  payMoney?: Amount
  staffName?: string
  /** The day, and the hours of that day. */
  appointmentTime?: string
  appointmentTimeStr?: string
  /** Where a home service takes place. */
  addressDetail?: string
}

/** A booked service. */
export interface AppointmentOrder extends AppointmentPreview {
  id: Id
  /** The order beneath it, which is what gets cancelled. */
  orderId: string
  /** See `reservationStates`. */
  state: Code
  /** State of the order beneath it; 0 is unpaid. */
  receivingStatus?: Code
  /** 0 booked, 1 cancelled, 2 cancelled by the merchant. */
  failState?: Code
  /** The goods. */
  serviceId?: Id
  serviceCount?: number
  storeId?: Id
  storeName?: string
  storeLogo?: string
  storeAddressDetail?: string
  /** `location` is "longitude,latitude". */
  params?: { store?: { location?: string } }
  userName?: string
  userPhone?: string
  remark?: string
  /** What the store scans or types when the service is given. */
  writeOffCode?: string
  /** The number that the user knows it by. */
  payCode?: string
  createTime?: string
}

export const getAppointmentService = (skuId: Id) => apiClient.get<AppointmentService>(apiPath`merchant/customer/appointment/service/${skuId}`)

export const previewAppointmentOrder = (data: Partial<Booking>) => apiClient.get<AppointmentPreview>('customer/api/appointment/order/pre', { data })

export const createAppointmentOrder = (data: Partial<Booking> & PayFields): Promise<PayResponse> =>
  apiClient.post('customer/api/appointment/order', { data })

export const getReservationOrderList = (data: PageQuery & { state?: string, serviceName?: string }) =>
  apiClient.getPage<AppointmentOrder>('merchant/customer/appointment/order/list', { data })

export const getReservationOrderDetail = (data: { id?: Id }) =>
  apiClient.get<AppointmentOrder>('merchant/customer/appointment/order/detail', { data })

/** `orderDeputyId` is the id of the reservation. */
export const evaluateAppointment = (data: ReviewFields & { orderDeputyId?: Id }) =>
  apiClient.post('merchant/customer/appointment/orderEvaluate', { data })
