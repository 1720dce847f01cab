import { expect, it } from 'vitest'
import { pollPayResult, settlePayment } from '@/common/payment/poll'

const answers = {
  paid: { code: 200, msg: '', paycode: 'A1' },
  pending: { code: 302, msg: '' },
  refused: { code: 500, msg: '余额不足' },
  broken: { errMsg: 'request:fail server error' },
  expired: { code: 401, msg: '' },
  lost: { errMsg: 'request:fail' },
}
type Name = keyof typeof answers

/** A server that gives these responses in turn, the last one for ever, on a clock that runs by waiting. */
function server(...names: Name[]) {
  let time = 0
  const asked: number[] = []
  return {
    asked,
    time: () => time,
    pause: async (milliseconds: number) => void (time += milliseconds),
    async ask() {
      asked.push(time)
      const answer = answers[names.length > 1 ? names.shift()! : names[0]]
      if (!('code' in answer) || (answer.code !== 200 && answer.code !== 302))
        throw answer
      return answer
    },
  }
}

it.each<[string, Name[], object, number[]]>([
  ['paid at once', ['paid'], { state: 'paid', answer: answers.paid }, [1300]],
  ['paid after a while', ['pending', 'pending', 'paid'], { state: 'paid', answer: answers.paid }, [1300, 2300, 3300]],
  ['never decided', ['pending'], { state: 'pending', message: '' }, [1300, 2300, 3300, 4300, 5300]],
  ['refused', ['pending', 'refused'], { state: 'refused', message: '余额不足' }, [1300, 2300, 4600, 6900]],
  ['paid, though the server was in trouble at first', ['refused', 'paid'], { state: 'paid', answer: answers.paid }, [1300, 3600]],
  ['paid, after a lost answer', ['lost', 'paid'], { state: 'paid', answer: answers.paid }, [1300, 3600]],
  ['no answer at all', ['lost'], { state: 'unknown', message: '' }, [1300, 3600, 5900]],
  ['a broken server, which is no refusal', ['broken'], { state: 'unknown', message: '' }, [1300, 3600, 5900]],
  ['a login that has ended', ['expired'], { state: 'loggedOut', message: '' }, [1300]],
])('%s', async (_, names, outcome, asked) => {
  const shop = server(...names)
  expect(await settlePayment(shop.ask, shop.pause)).toEqual(outcome)
  expect(shop.asked).toEqual(asked)
})

it('asks once for pages that only look', async () => {
  const shop = server('pending')
  expect(await pollPayResult(shop.ask, 5, [], shop.pause)).toEqual(answers.pending)
  expect(shop.asked).toEqual([0])
  expect(shop.time()).toBe(1000)
})
