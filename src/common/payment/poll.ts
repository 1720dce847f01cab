import type { PayResponse } from '@/common/api/pay'
import { wait } from '@/common/utils/wait'

type Wait = (milliseconds: number) => Promise<unknown>

/**
 * What is known about a payment. Only "paid" is paid. "pending" is still on its way; "refused" is over, and nothing was
 * paid; "unknown" means that the status could not be read; "loggedOut" that polling needs a fresh login.
 */
export type PayOutcome
  = | { state: 'paid', answer: PayResponse }
    | { state: 'pending' | 'refused' | 'unknown' | 'loggedOut', message: string }

/** Polls until the payment is no longer pending: once, and again while `start` counts up to 4. */
export async function pollPayResult<Args extends unknown[]>(api: (...args: Args) => Promise<PayResponse>, start: number, args: Args, pause: Wait = wait) {
  let response = await api(...args)
  await pause(1000)
  for (let i = start; i < 4 && response.code === 302; i++) {
    response = await api(...args)
    await pause(1000)
  }
  return response
}

/** Reads the response to a status request, or the failure to get one. */
export function outcomeOf(response: Partial<PayResponse> & { custom?: object }): PayOutcome {
  const { code, msg, custom } = response
  const message = msg ?? ''
  if (code === 200)
    return { state: 'paid', answer: response as PayResponse }
  if (code === 302)
    return { state: 'pending', message }
  // A request that was not sent, because nobody is logged in, fails with its own options
  if (custom || code === 401 || code === 403)
    return { state: 'loggedOut', message }
  // Without an envelope nobody has said anything about the payment
  return { state: code === undefined || code === null ? 'unknown' : 'refused', message }
}

/** Asks again while the outcome is in doubt, three times at most. A server in trouble responds like one that refuses. */
export async function askThrice(ask: () => Promise<PayOutcome>, doubtful: PayOutcome['state'][], pause: Wait = wait): Promise<PayOutcome> {
  for (let run = 1; ; run++) {
    const outcome = await ask()
    if (!doubtful.includes(outcome.state) || run === 3)
      return outcome
    await pause(2300)
  }
}

/** Finds out what became of a payment that was made outside the app: at most three runs of five status requests. */
export async function settlePayment(ask: () => Promise<PayResponse>, pause: Wait = wait): Promise<PayOutcome> {
  await pause(1300)
  return askThrice(() => pollPayResult(ask, 0, [], pause).then(outcomeOf, outcomeOf), ['unknown', 'refused'], pause)
}
