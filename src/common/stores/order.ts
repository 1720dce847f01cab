import type { DictItem } from '@/common/api/system'
import { defineStore } from 'pinia'
import { ref, watch } from 'vue'
import { getDictData } from '@/common/api/system'
import { getLocale } from '@/common/messages'

export type { DictItem }

/** The server's words for the states of orders. */
export const useOrderStore = defineStore('order', () => {
  const orderStatusText = ref<DictItem[]>([])
  const orderRefundStatusText = ref<DictItem[]>([])
  const orderCancelText = ref<DictItem[]>([])
  const reservationOrderStatusText = ref<DictItem[]>([])

  // They come in the shopper's language
  watch(getLocale, () => [orderStatusText, orderRefundStatusText, orderCancelText, reservationOrderStatusText].forEach(list => list.value = []))

  const running = new Map<string, Promise<DictItem[]>>()

  /** Every block that needs a dictionary asks for it; one request serves them all. */
  function load(type: string) {
    const request = running.get(type) ?? getDictData(type).then(({ data }) => data ?? []).finally(() => running.delete(type))
    running.set(type, request)
    return request
  }

  return {
    orderStatusText,
    orderRefundStatusText,
    orderCancelText,
    reservationOrderStatusText,
    async getOrderStatusText() {
      orderStatusText.value = await load('order_receiving_status')
    },
    async getOrderRefundStatusText() {
      orderRefundStatusText.value = await load('order_refund_status')
    },
    async getOrderCancelText() {
      orderCancelText.value = await load('h_order_cancel')
    },
    async getReservationOrderStatusText() {
      if (!reservationOrderStatusText.value.length)
        reservationOrderStatusText.value = await load('appointment_order_state')
    },
  }
})
