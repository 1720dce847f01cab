import { expect, it } from 'vitest'
import { useCardBinding } from '@/pages/systemPay/fastBankCard/use-card-binding'
import { answer, phone } from './uni'

it('a code holds for the card that it was sent for, and for no other', async () => {
  phone.storage.set('token', 'mine')
  answer('bank/quick', { code: 200, data: { status: 'DOING', bindCardId: 'B1', desc: '' } })
  const confirmations = () => phone.requests.filter(({ url }) => url.includes('confirm'))
  const { form, validCode, sendCode, bind } = useCardBinding(() => '7')
  Object.assign(form, { realname: '周周', idcard: '1', bank: '甲', bankcode: '62', phone: '137', cardType: 'D' })
  await sendCode()
  validCode.value = '123456'

  form.bankcode = '63'
  await bind()
  expect(confirmations()).toEqual([])

  Object.assign(form, { bankcode: '62', bank: '乙' })
  await bind()
  expect(confirmations()).toMatchObject([{ url: expect.stringContaining('bindCardId=B1') }])
})
