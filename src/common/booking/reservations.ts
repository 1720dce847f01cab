import type { AppointmentOrder, AppointmentPreview } from '@/common/api/reservations'
import type { CardStore, GoodsLine } from '@/common/orders'
import { codeOf, isCode, withCodes } from '@/common/utils/code'

/** Where a service is given. */
export const serviceTypes = { inStore: 1, atHome: 2 } as const

export const isAtHome = ({ appointmentType }: Pick<AppointmentPreview, 'appointmentType'>) => isCode(appointmentType, serviceTypes.atHome)

/** The types that a service offers; the first is preselected. */
export const offeredTypes = (appointmentType?: string | null) => String(appointmentType ?? '').split(',').map(codeOf).filter(Boolean)

const reservationStates = { closed: -1, unpaid: 0, usable: 1, toReview: 2, completed: 3 } as const

export const reservationStateDictionary = 'appointment_order_state'

export const isInState = ({ state }: Pick<AppointmentOrder, 'state'>, name: keyof typeof reservationStates) => isCode(state, reservationStates[name])

/** Key of what is said about a reservation that is over. */
export function endingOf(order: Pick<AppointmentOrder, 'state'>) {
  if (isInState(order, 'closed'))
    return 'order.reservationOrderTips2'
  return isInState(order, 'toReview') || isInState(order, 'completed') ? 'order.reservationOrderTips1' : undefined
}

/** The booked day and its hours. */
export const bookedTime = ({ appointmentTime, appointmentTimeStr }: AppointmentPreview) => [appointmentTime, appointmentTimeStr].filter(Boolean).join(' ')

/** The store of a reservation as the head of an order card … */
export const serviceStore = ({ storeId, storeName, storeLogo }: AppointmentOrder) =>
  withCodes<CardStore>({ id: storeId, type: 2, name: storeName, logo: storeLogo })

/** … and the booked service as its line. */
export const serviceLine = (order: AppointmentPreview & Partial<Pick<AppointmentOrder, 'id' | 'serviceId' | 'serviceCount'>>): GoodsLine => ({
  id: order.id,
  serviceId: order.serviceId,
  commodityUrl: order.servicePhoto,
  commodityName: order.serviceName,
  commoditySpecName: order.serviceSpec,
  commodityCount: order.serviceCount,
  deputyMoney: order.servicePrice ?? undefined,
})
