import type { ReceivingAddress } from '@/common/api/address'
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useCheckout } from '@/pages/systemPay/goods/use-checkout'
import { answer, phone } from './uni'

vi.mock('@dcloudio/uni-app', () => ({ onHide: () => {}, onUnload: () => {}, onShow: () => {} }))

it('a checkout inside another page leaves the address to it', async () => {
  phone.storage.set('token', 'x')
  const order = { orderVos: [], payMoney: 5 }
  answer('customer/api/addr', { code: 200, data: [] })
  answer('create/one/pre', { code: 200, data: order })
  answer('query/activity', { code: 200, data: { order } })
  vi.mocked(uni.showModal).mockImplementation(({ success }: any) => success({ confirm: true })) // adds one
  const selectAddress = vi.fn()
  const checkout = effectScope().run(() => useCheckout({ type: '1', skuId: '11', qty: 1 }, () => undefined, { selectAddress, onEnd: () => {} }))!
  await vi.waitFor(() => expect(selectAddress).toHaveBeenCalledOnce())
  checkout.chooseAddress()
  expect(selectAddress).toHaveBeenCalledTimes(2)
  expect(uni.navigateTo).not.toHaveBeenCalled()

  checkout.takeAddress({ id: '7' } as ReceivingAddress)
  await vi.waitFor(() => expect(phone.requests.filter(({ url }) => url.includes('one/pre')).pop()!.data).toContain('receivedId=7'))
})
