import { randomUUID } from 'node:crypto'
import { expect, it } from 'vitest'
import { useAgencyForm } from '@/pages/tools/agency/use-agency-form'
import { splitRegions } from '../../demo/addresses/regions'
import { routes } from '../../demo/areas/agency'
import { worldById } from '../../demo/world'
import { answer, phone } from './uni'

it('sends the deepest region once for two taps, then empties the form and keeps the consent', async () => {
  phone.storage.set('token', 'shop')
  answer('agent/apply', { code: 200 })
  const { form, isAgreed, submit } = useAgencyForm()
  Object.assign(form, { agentLevel: 2, regionIds: [11, 22, 33], regionText: '江苏省 苏州市 姑苏区' })
  isAgreed.value = true
  await Promise.all([submit(), submit()])
  expect(phone.requests.map(({ data }) => data)).toEqual(['agentLevel=2&agentArea=33'])
  expect([form, isAgreed.value, phone.toasts]).toEqual([{ agentLevel: 1, regionIds: [], regionText: '' }, true, ['提交成功等待审核']])
})

it.each([
  [1, '北京市'],
  [2, '北京市 北京市'],
  [3, '北京市 北京市 朝阳区'],
  [4, '北京市 北京市 朝阳区 望京街道'],
])('the demo lists an application of level %i for %s', (agentLevel, agentAddress) => {
  const agentArea = splitRegions('北京市朝阳区望京街道').regions.at(-1)!.id
  const request = { world: worldById(randomUUID()), data: { agentLevel, agentArea }, params: {}, headers: {}, files: {} }
  routes['POST customer/api/agent/apply'](request)
  expect(routes['GET customer/api/agent/apply/list'](request)).toHaveProperty('data.0', expect.objectContaining({ agentLevel, agentAddress, state: 0 }))
})
