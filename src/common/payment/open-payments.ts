import type { payResultQueries } from '@/common/api/pay'
import type { PageUrl } from '@/common/navigation'
import { deviceItem } from '@/common/storage'
import { useUserStore } from '@/common/stores/user'
import { recordsOf } from '@/common/utils/records'

/** A payment that may have moved money, or may still. Phones close an app while its user pays in another, so it is kept in storage. */
export interface OpenPayment {
  /** Names the attempt, also to the server: see `withRequestId`. */
  id: string
  /** Records outlive a logout, and are shown to their own user alone. */
  userId: string
  startedAt: number
  /** What is paid for. */
  subject: string
  /** The server's name for the payment. Without it nobody can ask what became of it. */
  paycode?: string
  /** Its status query; that of goods orders when absent. */
  status?: keyof typeof payResultQueries
  /** Where the user can look up what happened, and the key of the text of a button that leads there. */
  list?: PageUrl
  listButton?: string
  /** The page that tells of its success. */
  successPage?: PageUrl
  /** The user knows that it is open: only its arrival is news. */
  isTold?: boolean
  /** Given up or refused, as far as anybody knows. It stands in the way of no other payment, unless it has arrived after all. */
  isGivenUp?: boolean
}

const item = deviceItem<OpenPayment[]>('openPayments')

/** Beyond this many, the oldest are dropped. */
const mostKept = 20
const dayMs = 86_400_000

/** A server in trouble responds like one that refuses, so "refused" is final only after a day. */
const isFinal = ({ isGivenUp, startedAt }: OpenPayment) => !!isGivenUp && Date.now() - startedAt > dayMs

const all = () => recordsOf(item.get()).filter(payment => !isFinal(payment))

const allBut = ({ id, paycode }: OpenPayment) => all().filter(other => other.id !== id && !(paycode && other.paycode === paycode))

export const openPayments = () => all().filter(({ userId }) => userId === useUserStore().userInfo.userId)

/** Adds a payment, or what is newly known of one. */
export const keepPayment = (payment: OpenPayment) => item.set([...allBut(payment), payment].slice(-mostKept))

/** For a payment whose end is final. */
export const dropPayment = (payment: OpenPayment) => item.set(allBut(payment))

const watched = new Set<string>()

/** Whether a page is following the payment, and will tell what becomes of it. */
export const isWatched = ({ id }: OpenPayment) => watched.has(id)

/** Returns what ends it. */
export function watchOver({ id }: OpenPayment) {
  watched.add(id)
  return () => void watched.delete(id)
}
