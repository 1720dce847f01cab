/*
 * Keeps each visitor's conversations with stores and lets both sides speak in them.
 * `conversationAt` finds or begins a conversation, `shopperSays` records a message, echoes it and
 * schedules the reply, and `storeSays` records that reply and counts it as unread if need be. Both
 * go through `write`, which stores a message before anything is pushed, so the history is complete
 * even with no device connected.
 */
import type { ChatMessage } from '../../src/common/api/chat'
import type { Plain } from '../../src/common/utils/code'
import type { Store } from '../catalogue/stores'
import type { World } from '../world'
import { shopperOf } from '../account/shopper'
import { storeById, stores } from '../catalogue/stores'
import { minuteMs } from '../catalogue/time'
import { picture } from '../pictures'
import { defineState, isNewcomer } from '../world'
import { commands, linkOf, push } from './connections'
import { replyTo } from './replies'

type Message = Plain<ChatMessage>
export type Content = Pick<Message, 'ct' | 'c' | 'ic'>
interface Conversation { store: Store, messages: Message[], unread: number }

const replyDelayMs = 900

/** The messaging server names its files by their path below this. */
export const resourceServer = '/demo'
/**
 * Makes "a.png" of "/demo/a.png"; a path without the prefix stays as it is.
 */
export const resourcePath = (path: string) => path.replace(`${resourceServer}/`, '')

/**
 * The offsets keep the kinds of id apart: store 5 is 800005 as a speaker and "500005" as a link.
 */
export const imIdOf = (store: Store) => 800_000 + Number(store.id)
/** The shopper, too, has an id of its own there. */
const shopperImId = (userId: string) => 900_000 + Number(userId)
export const linkIdOf = (store: Store) => String(500_000 + Number(store.id))

/**
 * Counts on across all visitors, so no two messages of one run share an id.
 */
let lastMid = 0

/**
 * Only records the message; sending it is left to the caller.
 */
export function write(world: World, { store, messages }: Conversation, from: 'shopper' | 'store', content: Content, t = Date.now()) {
  const { userId, photo } = shopperOf(world)
  const parties = from === 'store'
    ? { uid: imIdOf(store), touid: shopperImId(userId), avatar: resourcePath(store.logo) }
    : { uid: shopperImId(userId), touid: imIdOf(store), avatar: resourcePath(photo) }
  const message: Message = { mid: ++lastMid, t, ...parties, ...content }
  messages.push(message)
  return message
}

function past(world: World, storeId: string, unread: number, minutesAgo: number, lines: ['shopper' | 'store', string | Content][]) {
  const conversation: Conversation = { store: storeById(storeId)!, messages: [], unread }
  // Lines lie one minute apart, oldest first. With three lines and `minutesAgo` 25 they are 28, 27
  // and 26 minutes old.
  lines.forEach(([from, said], index) =>
    write(world, conversation, from, typeof said === 'string' ? { ct: 1, c: said } : said, Date.now() - (minutesAgo + lines.length - index) * minuteMs))
  return conversation
}

const bedding = resourcePath(picture('bed', 'sky'))

export const conversationsOf = defineState((world): Conversation[] => isNewcomer(world)
  ? []
  : [
      past(world, '2', 2, 25, [
        ['shopper', '你好，每日坚果的生产日期是什么时候的？'],
        ['store', '亲，现在发的都是本月生产的，保质期 8 个月。'],
        ['store', '今天 16 点前下单，当天就能发出哦 😊'],
      ]),
      past(world, '3', 0, 26 * 60, [
        ['shopper', '四件套有实拍图吗？想看看颜色。'],
        ['store', '有的，这是自然光下拍的，没有调色。'],
        ['store', { ct: 6, ic: { url: bedding, coverurl: bedding } }],
      ]),
    ])

/** A conversation begins when it is first asked for. Nothing for a link that no store has. */
export function conversationAt(world: World, chatlinkid: unknown) {
  // Compared as strings, since the link comes from a client frame and may be a number.
  const store = stores.find(store => linkIdOf(store) === String(chatlinkid))
  const all = conversationsOf(world)
  if (store && !all.some(known => known.store === store))
    all.push({ store, messages: [], unread: 0 })
  return all.find(known => known.store === store)
}

export function storeSays(world: World, conversation: Conversation, content: Content) {
  // One device with this conversation open is enough to keep the message from counting as unread.
  if (![...linkOf(world).connections].some(({ openLink }) => openLink === linkIdOf(conversation.store)))
    conversation.unread++
  push(world, commands.said, write(world, conversation, 'store', content))
}

const typing = new WeakMap<Conversation, NodeJS.Timeout>()

/** What nobody may say to a store. */
const insults = /傻瓜|笨蛋/g

/** The store reads to the end of what the shopper writes in one go, and answers that. */
export function shopperSays(world: World, conversation: Conversation, content: Content) {
  // Only the stored and echoed text is masked; the reply below is chosen from the original words.
  // A picture may come without text, hence the `?.`.
  const message = write(world, conversation, 'shopper', { ...content, c: content.c?.replace(insults, '**') })
  // The echo reaches the sender's device too. `unref` keeps a waiting timer from holding the
  // process open.
  setTimeout(push, linkOf(world).conditions.delay ?? 0, world, commands.said, message).unref()
  // Each new message restarts the wait. Messages at 0 and 500 ms get a single reply at 1400 ms,
  // chosen from the second one alone.
  clearTimeout(typing.get(conversation))
  typing.set(conversation, setTimeout(() => storeSays(world, conversation, { ct: 1, c: replyTo(content) }), replyDelayMs).unref())
}
