import type { ChatGoods, OrderLineRow } from '@/common/api/chat'
import type { ImClient } from '@/common/utils/IM/client'
import type { ImCommandName } from '@/common/utils/IM/commands'
import { uploadChatImage } from '@/common/api/chat'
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
function appClient(): ImClient {
  // #ifdef H5
  if (imClient) // always: a bare `return` would make unreachable code of the phone's
    return imClient
  // #endif
  return getApp().globalData!.IM
}

export const sendCommand = (name: ImCommandName, body: object) => appClient().send(name, body)

// Nothing that is sent is added to the page here: it shows when the server delivers it back.

export const sendText = (chatlinkid: string, c: string) => sendCommand('WxFriendChatReq', { chatlinkid, c })

export function sendGoodsCard(chatlinkid: string, goods: ChatGoods) {
  sendCommand('WxFriendChatReq', { chatlinkid, thirdJson: goodsCardText(useGlobalStore().global.unitEn, goods) })
}

export function sendOrderCard(chatlinkid: string, row: OrderLineRow) {
  sendCommand('WxFriendChatReq', { chatlinkid, thirdJson: orderCardText(useGlobalStore().global.unitEn, row) })
}

/** Lets the user choose pictures, and sends them in that order. One that fails holds up no other. */
export async function sendPictures(chatlinkid: string) {
  const token = stored.token.get()
  const chosen = await chooseImageWithPermission({ count: 9 }).catch(() => undefined)
  cookieJar.init() // the app may have got a newer session since the page opened
  let failures = 0
  for (const { tempFilePath } of chosen?.tempFiles ?? []) {
    if (stored.token.get() !== token)
      return
    await uploadChatImage(tempFilePath, { chatlinkid }).catch(() => failures++)
  }
  if (failures)
    $toastApp($t('chat.picturesFailed', { count: failures }))
}
