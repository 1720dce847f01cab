import type { ChatGoods, Conversation, OrderLineRow } from '@/common/api/chat'
import { shallowRef, watch } from 'vue'
import { getOrderDeputyList, getProductDetail } from '@/common/api/chat'
import { useLoad } from '@/common/hooks/use-load'
import { sendGoodsCard, sendOrderCard } from './sending'

export interface Offer { order?: OrderLineRow, goods?: ChatGoods }

interface Subject { oId?: string, gId?: string, sId?: string }

/** The page slides in first. */
const offerDelayMs = 300

async function fetchOffer({ oId, gId, sId }: Subject): Promise<Offer | undefined> {
  if (oId) {
    const order = (await getOrderDeputyList({ deputyId: oId, storeId: sId })).rows[0]
    return order && { order }
  }
  const goods = gId ? (await getProductDetail({ id: gId })).data : undefined
  const coverImg = goods?.description?.imgUrls?.split(',')[0]
  return goods && coverImg ? { goods: { id: goods.id, name: goods.name, price: goods.price, coverImg } } : undefined
}

/** The order or the goods that the chat was opened for, offered once as a card to send. */
export function useOffer(conversation: Conversation, subject: Subject) {
  const offer = shallowRef<Offer>()
  const { data } = useLoad(() => fetchOffer(subject))
  watch(data, found => found && setTimeout(() => offer.value = found, offerDelayMs))

  const dismiss = () => offer.value = undefined

  function send() {
    const { order, goods } = offer.value ?? {}
    dismiss()
    if (order)
      sendOrderCard(conversation, order)
    else if (goods)
      sendGoodsCard(conversation, goods)
  }

  return { offer, dismiss, send }
}
