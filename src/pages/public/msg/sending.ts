import type { ChatGoods, Conversation, OrderLineRow } from '@/common/api/chat'
import type { ImClient } from '@/common/utils/IM/client'
import { contentTypes, uploadChatImage } from '@/common/api/chat'
import { $t } from '@/common/messages'
import { cookieJar } from '@/common/request'
import { stored } from '@/common/storage'
import { useGlobalStore } from '@/common/stores/global'
import { $toastApp } from '@/common/utils/feedback'
import { chooseImageWithPermission } from '@/common/utils/permission'
import { goodsCardText, orderCardText } from './cards'
// #ifdef H5
import { imClient } from '@/common/utils/IM'
// #endif

/** On a phone an import would give the chat page a client of its own, which is connected to nothing. */
export function appClient(): ImClient {
  // #ifdef H5
  if (imClient) // always: a bare `return` would make unreachable code of the phone's
    return imClient
  // #endif
  return getApp().globalData!.IM
}

export const sendText = (conversation: Conversation, c: string) => appClient().outbox.say(conversation, c)

const sendCard = (conversation: Conversation, card: string) => appClient().outbox.say(conversation, card, contentTypes.card)

export function sendGoodsCard(conversation: Conversation, goods: ChatGoods) {
  sendCard(conversation, goodsCardText(useGlobalStore().global.unitEn, goods))
}

export function sendOrderCard(conversation: Conversation, row: OrderLineRow) {
  sendCard(conversation, orderCardText(useGlobalStore().global.unitEn, row))
}

/** Lets the user choose pictures, and sends them in that order. One that fails holds up no other. They show once the server delivers them back. */
export async function sendPictures(conversation: Conversation) {
  const token = stored.token.get()
  const chosen = await chooseImageWithPermission({ count: 9 }).catch(() => undefined)
  if (!chosen)
    return
  cookieJar.init() // the app may have got a newer session since the page opened
  let failures = 0
  for (const { tempFilePath } of chosen.tempFiles ?? []) {
    if (stored.token.get() !== token)
      return
    await uploadChatImage(tempFilePath, { chatlinkid: conversation.chatlinkid }).catch(() => failures++)
  }
  // A dead connection would not deliver them
  appClient().outbox.askHistory(conversation)
  appClient().expectResponse()
  if (failures)
    $toastApp($t('chat.picturesFailed', { count: failures }))
}
