import { expect, inject } from 'vitest'

/** What the provider does when the shopper has paid there. */
export async function approve(phone: { storage: Map<string, any> }, order: unknown) {
  const [paycode] = /PAY\d+/.exec(JSON.stringify(order))!
  const answer = await fetch(`${inject('origin')}/order/api/demo/payment/${paycode}`, {
    method: 'POST',
    headers: { authorization: phone.storage.get('token') },
    body: new URLSearchParams({ decision: 'approve' }),
  })
  expect((await answer.json()).code).toBe(200)
}
