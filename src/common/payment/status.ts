import type { OpenPayment } from './open-payments'
import type { PayResponse } from '@/common/api/pay'
import { payResultQueries } from '@/common/api/pay'
import { wait } from '@/common/utils/wait'

/**
 * What the server knows about a payment. Only "paid" is paid. "pending" is still on its way; "refused" is over, and nothing
 * was paid; "unknown" means that the status could not be read; "loggedOut" that asking needs a fresh login.
 */
export interface PayStatus { state: 'paid' | 'pending' | 'refused' | 'unknown' | 'loggedOut', message: string }

type Payment = Pick<OpenPayment, 'paycode' | 'status'>

/** Reads the response to a status request, or the failure to get one. */
export function statusOf({ code, msg, custom }: Partial<PayResponse> & { custom?: object }): PayStatus {
  const message = msg ?? ''
  if (code === 200)
    return { state: 'paid', message }
  if (code === 302)
    return { state: 'pending', message }
  // A request that was not sent, because nobody is logged in, fails with its own options
  if (custom || code === 401 || code === 403)
    return { state: 'loggedOut', message }
  // Without an envelope nobody has said anything about the payment
  return { state: code === undefined || code === null ? 'unknown' : 'refused', message }
}

/** Without a name for its status query, a payment was kept by an earlier version of the app. */
export async function askOnce({ paycode, status = 'goods' }: Payment) {
  return paycode ? payResultQueries[status](paycode).then(statusOf, statusOf) : statusOf({})
}

/** Asks again while the status is in doubt, three times at most. A server in trouble responds like one that refuses. */
async function askThrice(ask: () => Promise<PayStatus>, doubtful: PayStatus['state'][]) {
  for (let run = 1; ; run++) {
    const status = await ask()
    if (!doubtful.includes(status.state) || run === 3)
      return status
    await wait(2300)
  }
}

/** A refusal counts only when it is repeated. */
export const askUntilCertain = (payment: Payment) => payment.paycode ? askThrice(() => askOnce(payment), ['refused']) : askOnce(payment)

async function askWhilePending(payment: Payment) {
  for (let ask = 1; ; ask++) {
    const status = await askOnce(payment)
    await wait(1000)
    if (status.state !== 'pending' || ask === 5)
      return status
  }
}

/** Waits for a payment that has just been made elsewhere: at most three runs of five status requests. */
export async function waitForPayment(payment: Payment) {
  await wait(1300)
  return askThrice(() => askWhilePending(payment), ['unknown', 'refused'])
}
