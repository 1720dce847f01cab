/*
 * Plays the HTTP side of the messaging server, along with the shop's own requests for the chat
 * page. Conversations and connections belong to the world: an uploaded picture is stored as a file
 * and then said in a conversation, and the session list is read back from the same messages.
 * `pull` lets tests disturb the connections or make a store write. The remaining routes gather
 * order lines and goods that the shopper may want to send.
 */
import type { ChatGoods, ChatSession, getImConfig, getStorePhotos, OrderLineRow } from '../../src/common/api/chat'
import type { Plain } from '../../src/common/utils/code'
import type { Conditions } from '../chat/connections'
import type { DataOf } from '../records'
import type { Handler, Routes } from '../routes'
import type { World } from '../world'
import { collectionsOf, footprintsOf } from '../catalogue/collections'
import { roundMoney } from '../catalogue/money'
import { productAsked, productById } from '../catalogue/products'
import { goodsRecord, listRecord } from '../catalogue/records'
import { storeById } from '../catalogue/stores'
import { dateTime } from '../catalogue/time'
import { linkOf } from '../chat/connections'
import { conversationAt, conversationsOf, imIdOf, linkIdOf, resourcePath, resourceServer, shopperSays, storeSays, write } from '../chat/conversations'
import { storeFile } from '../files'
import { ordersOf } from '../orders'
import { guest, isShopper, paged, Refusal } from '../routes'
import { cartOf } from './cart'

/** What `POST /demo/chat` makes the messaging server do to the visitor who asks. */
export interface ChatLevers extends Conditions {
  /** Cuts every connection, once. */
  drop?: boolean
  /** Every connection dies without a sign. What the app sends may still arrive. */
  die?: 'hearing' | 'deaf'
  /** A store writes: a text, or with `ct` anything else. */
  say?: { storeId: string, c: string, ct?: number }
  /** A store has written this many messages earlier. */
  backlog?: { storeId: string, count: number }
  /** Sent as a frame as it stands. */
  raw?: string
}

/**
 * Pulls the levers in a fixed order: conditions, dying, cutting, the raw frame, the backlog, then
 * the new message. After a cut no connection is left, so a `raw` in the same request reaches
 * nobody and the count returned is 0.
 */
function pull(world: World, { drop, die, say, backlog, raw, ...conditions }: ChatLevers) {
  const link = linkOf(world)
  const withStore = (id: string) => conversationAt(world, linkIdOf(storeById(id)!))!
  // Conditions last beyond this request. Those that are not named keep their earlier value.
  Object.assign(link.conditions, conditions)
  if (die)
    link.connections.forEach(connection => connection.die(die === 'hearing'))
  // Going down cuts the connections as well. They are also taken out of the set, since the levers
  // below and the count go by it.
  if (drop || conditions.down) {
    link.connections.forEach(({ cut }) => cut())
    link.connections.clear()
  }
  if (raw)
    link.connections.forEach(({ write }) => write(Buffer.from(raw)))
  // These go through `write`, while a message of `say` goes through `storeSays`. They are numbered
  // from 1, so a count of 3 writes three texts, the oldest first.
  if (backlog) {
    for (let number = 1; number <= backlog.count; number++)
      write(world, withStore(backlog.storeId), 'store', { ct: 1, c: `第 ${number} 条消息` })
  }
  if (say)
    storeSays(world, withStore(say.storeId), { ct: say.ct ?? 1, c: say.c })
  return { connections: link.connections.size }
}

/** The messaging server responds with `ok`, and has a code of its own for "not logged in". */
function messaging(handler: Handler) {
  // What the handler returns is spread last, so its own `ok: false` and `code` win over the
  // success set here, and an empty object means plain success. A visitor gets code 1001 and the
  // handler does not run.
  return guest(async request => isShopper(request) ? { ok: true, code: 0, ...await handler(request) } : { ok: false, code: 1001, msg: '您尚未登录' })
}

/**
 * Keyed by the last part of the path. Each source gives product ids, which may repeat: two skus of
 * one product in the cart give its id twice.
 */
const goodsSources: Record<string, ((world: World) => string[]) | undefined> = {
  1: world => footprintsOf(world).list.map(({ productId }) => productId),
  2: world => collectionsOf(world)[1],
  3: world => cartOf(world).entries.map(({ sku }) => sku.product.id),
  // Only orders with a time of payment count, and each of their lines adds its product.
  4: world => ordersOf(world).filter(order => order.payTime).flatMap(order => order.deputys.map(line => line.commodityId)),
}

/** The messaging server's HTTP side, and what the shop's server tells the chat page. Its socket: `chat/socket.ts`. */
export const routes: Routes = {
  'POST demo/chat': guest(({ world, data }) => pull(world, data)),

  'GET imHttpApi/mytio/config/viewmodel.tio_x': messaging(() => ({
    data: { session_cookie_name: 'im_session', res_server: resourceServer } satisfies DataOf<typeof getImConfig>,
  })),
  'GET imHttpApi/mytio/chat/list.tio_x': messaging(({ world }) => ({
    data: conversationsOf(world).filter(({ messages }) => messages.length).map(({ store, messages, unread }) => {
      // The filter above has dropped conversations without messages, so there is a last one. A
      // picture is said without `c`, hence the empty default. The time of this message also sorts
      // the list, the latest first.
      const { t, ct, c = '' } = messages[messages.length - 1]
      const id = linkIdOf(store)
      return {
        id,
        chatlinkid: id,
        bizid: String(imIdOf(store)),
        name: store.name,
        avatar: resourcePath(store.logo),
        notreadcount: unread,
        sendtime: dateTime(t),
        msgtype: ct,
        msgresume: c,
      } satisfies Plain<ChatSession>
    }).sort((a, b) => b.sendtime.localeCompare(a.sendtime)),
  })),
  'POST imHttpApi/mytio/chat/img.tio_x': messaging(({ world, data, files: { uploadFile } }) => {
    const conversation = conversationAt(world, data.chatlinkid)
    // Both failures are answered in the messaging server's own form instead of a `Refusal`. The
    // type is the one the upload states.
    if (!conversation || !uploadFile?.type.startsWith('image/'))
      return { ok: false, code: 500, msg: conversation ? '只能发送图片' : '会话不存在' }
    // The file has to be stored first, because the message carries its path. The same path serves
    // as the picture and as its cover.
    const url = resourcePath(storeFile(uploadFile.name, uploadFile))
    shopperSays(world, conversation, { ct: 6, ic: { url, coverurl: url } })
    return {}
  }),
  'POST imHttpApi/mytio/logout.tio_x': guest(() => ({ ok: true, code: 0 })),

  'GET merchant/customer/store/get/photo/batch': ({ data }) => ({
    data: String(data.ids).split(',').flatMap(id => storeById(id) ?? []).map(({ name }) => ({ nickName: name })) satisfies DataOf<typeof getStorePhotos>,
  }),
  'GET order/api/main/deputy/list': ({ world, data }) => {
    // Gives one row for each order line, not for each order. Either filter is skipped when the
    // request leaves it out.
    const lines = ordersOf(world)
      .filter(order => !data.storeId || order.storeId === data.storeId)
      .flatMap(({ id, createTime, deputys }) => deputys
        .filter(({ deputyId }) => !data.deputyId || deputyId === data.deputyId)
        .map(({ commodityUrl, commodityName, commoditySpecName, commodityCount, deputyMoney }) => {
          // The product is rounded because floating point leaves tails: 1.1 × 3 gives
          // 3.3000000000000003.
          const deputyMoneyPay = roundMoney(deputyMoney * commodityCount)
          return { id, createTime, commodityUrl, commodityName, commoditySpecName, commodityCount, deputyMoney, deputyMoneyPay } satisfies OrderLineRow
        }))
    return { data: paged(lines, data) }
  },
  'GET product/customer/detail': guest(request => ({ data: goodsRecord(request.world, productAsked(request.data.id), isShopper(request)) })),
  'GET customer/api/product/list/:source': ({ world, params, data }) => {
    const ids = goodsSources[params.source]?.(world)
    // An unknown source has no function and ends here, while a known one with nothing in it gives
    // an empty page.
    if (!ids)
      throw new Refusal('参数错误')
    // The set keeps the first place of each id. Ids that no longer lead to a product drop out, and
    // the store filter applies only if a store is named.
    const goods = [...new Set(ids)].flatMap(id => productById(id) ?? []).filter(({ store }) => !data.storeId || store === data.storeId)
    const records = goods.map(product => listRecord(world, product))
    return { data: paged(records.map(({ id, productType: type, name, coverImg, price }) => ({ id, type, name, coverImg, price }) satisfies ChatGoods), data) }
  },
}
