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
  /** What it was begun for. */
  subject: string
  /** What it has turned out to pay for: the orders that a checkout made. */
  orders?: string[]
  /** The server's name for the payment. Without it nobody can ask what became of it. */
  paycode?: string
  /** Its status query. A move between accounts has none. */
  status?: keyof typeof payResultQueries
  /** Where the user can look up what happened, and the key of the text of a button that leads there. */
  list?: PageUrl
  listButton?: string
  /** The page that tells of its success. */
  successPage?: PageUrl
  /** The user knows that it is open: only its arrival is news. */
  isTold?: boolean
  /** Its user gave it up, or it was never begun: "pending" says no more of it than "unpaid". It may have arrived after all. */
  isGivenUp?: boolean
  /** The server has refused it. One in trouble says that too, so a later "pending" means that it is on its way. */
  isRefused?: boolean
}

const item = deviceItem<OpenPayment[]>('openPayments')

/** Beyond this many, the oldest are dropped. */
const mostKept = 20
const dayMs = 86_400_000

/** As far as anybody knows. */
export const isOver = ({ isGivenUp, isRefused }: OpenPayment) => !!isGivenUp || !!isRefused

/** What is over may still arrive for a day. What nobody has settled within a week, nobody will. */
const isStale = (payment: OpenPayment) => Date.now() - payment.startedAt > (isOver(payment) ? 1 : 7) * dayMs

const all = () => recordsOf(item.get()).filter(payment => !isStale(payment))

const hasSameCode = (payment: OpenPayment, other: OpenPayment) => !!payment.paycode && payment.paycode === other.paycode

/** Those of the present user. */
export const openPayments = () => all().filter(({ userId }) => userId === useUserStore().userInfo.userId)

/** Adds a payment. It speaks for former attempts with its code, unless one of them is still on its way. */
export function keepPayment(payment: OpenPayment) {
  const others = all().filter(other => other.id !== payment.id && !(isOver(other) && hasSameCode(other, payment)))
  item.set([...others, payment].slice(-mostKept))
}

/** Adds what is newly known of a payment, unless its end has become final meanwhile. */
export function notePayment({ id }: OpenPayment, news: Partial<OpenPayment>) {
  item.set(all().map(payment => payment.id === id ? { ...payment, ...news } : payment))
}

/** For a payment whose end is final. */
export const dropPayment = (payment: OpenPayment) => item.set(all().filter(other => other.id !== payment.id && !hasSameCode(other, payment)))

const watched = new Set<string>()

/** Whether a page is following the payment, and will tell what becomes of it. */
export const isWatched = ({ id }: OpenPayment) => watched.has(id)

/** Returns what ends it. */
export function watchOver({ id }: OpenPayment) {
  watched.add(id)
  return () => void watched.delete(id)
}
