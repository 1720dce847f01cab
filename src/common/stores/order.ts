import type { DictItem } from '@/common/api/system'
import { defineStore } from 'pinia'
import { computed } from 'vue'
import { useDictionaryStore } from './dictionaries'

export type { DictItem }

/** The server's words for the states of orders: four of its dictionaries, by name. */
export const useOrderStore = defineStore('order', () => {
  const { itemsOf, load, reload } = useDictionaryStore()
  return {
    orderStatusText: computed(() => itemsOf('order_receiving_status')),
    orderRefundStatusText: computed(() => itemsOf('order_refund_status')),
    orderCancelText: computed(() => itemsOf('h_order_cancel')),
    reservationOrderStatusText: computed(() => itemsOf('appointment_order_state')),
    getOrderStatusText: () => reload('order_receiving_status'),
    getOrderRefundStatusText: () => reload('order_refund_status'),
    getOrderCancelText: () => reload('h_order_cancel'),
    getReservationOrderStatusText: () => load('appointment_order_state'),
  }
})
