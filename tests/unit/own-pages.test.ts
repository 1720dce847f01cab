import { describe, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { usePagingList } from '@/common/hooks/paging'
import { useGoodsMenu } from '@/components/list/advanced-grouping/use-goods-menu'
import { maskIdNumber, maskName } from '@/pages/public/realName/masks'
import { useIdentityForm } from '@/pages/public/realName/use-identity-form'
import { answer, phone } from './uni'

/** The fields of each request to a path, from its query or its body. */
function sentTo(path: string) {
  return phone.requests.filter(({ url }) => url.includes(path)).map(({ url, data = url.split('?')[1] }) =>
    typeof data !== 'string' ? data : data.startsWith('{') ? JSON.parse(data) : Object.fromEntries(new URLSearchParams(data)))
}

it.each([['林满', '林*'], ['林小满', '林*满'], ['买买提艾力', '买*力'], ['𠮷田', '𠮷*'], [null, '']])('masks the name %s', (name, shown) => {
  expect(maskName(name)).toBe(shown)
})

it.each([
  ['43010419960520002X', '4301******002X'],
  ['H1234A678901', 'H123******8901'],
  ['E1234567', 'E******7'],
  ['12', '******'],
  [null, ''],
])('never shows the ID number %s whole', (number, shown) => {
  expect(maskIdNumber(number)).toBe(shown)
})

describe('the form of a verification', () => {
  const photo = { url: '/a.png', link: 'https://files.example.com/a.png' }

  async function open(recognition: string, consents = true) {
    phone.storage.set('token', 'x')
    answer('ocr/switch', { code: 200, data: { data: recognition } })
    answer('authen', { code: 200 })
    const opened = useIdentityForm({ realName: '林满', idcard: '1' }, async () => consents, async () => {})
    await new Promise(resolve => setImmediate(resolve))
    return opened
  }

  it.each([
    ['1', { name: '林小满', num: '' }, ['林小满', '1']],
    ['1', null, ['林满', '1']],
    ['0', { name: '林小满', num: '2' }, ['林满', '1']],
  ])('with recognition %s and %j on the photo keeps %j', async (recognition, data, kept) => {
    answer('ocr/idcard', { code: 200, data })
    const { form, takeFront } = await open(recognition)
    await takeFront(photo)
    expect([form.realName, form.idcard]).toEqual(kept)
    expect(sentTo('ocr/idcard').map(({ imgFile }) => imgFile)).toEqual(recognition === '1' ? [photo.link] : [])
  })

  it.each([true, false])('goes out complete, and only with consent (%s)', async (consents) => {
    const { form, submit } = await open('0', consents)
    await submit()
    form.linkPhone = '13800138000'
    form.back = '/b.png'
    await submit()
    expect(phone.toasts).toEqual(['请输入本人实名认证的手机号', '上传身份证正反面'])
    form.front = '/a.png'
    await submit()
    expect(sentTo('authen')).toEqual(consents ? [form] : [])
  })
})

it.each([1, 3, 10])('a list of 25 neither doubles nor skips a row after %i were removed', async (count) => {
  const all = Array.from({ length: 25 }, (_, id) => ({ id }))
  const api = async ({ pageNum }: { pageNum: number }) => ({ code: 200, rows: all.slice(pageNum * 10 - 10, pageNum * 10), total: all.length })
  const paging = usePagingList({ api, pageSize: 10 })
  await paging.handleQueryPage()
  const outdated = paging.handleQueryPage()

  all.splice(0, count)
  paging.list.value.splice(0, count)
  paging.handleRemoved(count)
  await outdated
  await vi.waitFor(() => expect(paging.showLoad.value).toBe(false))
  expect(paging.isEmpty.value).toBe(false)
  while (paging.isGet.value)
    await paging.handleQueryPage()
  expect(paging.list.value).toEqual(all)
})

it('a store\'s menu asks for the shelf and the order that were chosen', async () => {
  answer('store/groupings', { code: 200, data: [{ id: '210', name: '零食' }] })
  answer('product/list', { code: 200, rows: [], total: 0 })
  const { menu, menuIndex, sort } = useGoodsMenu('2', extra => extra === 2)
  await vi.waitFor(() => expect(menu.value.map(({ name }) => name)).toEqual(['全部', '拼团', '零食']))

  const steps: [() => unknown, object][] = [
    [() => menuIndex.value = 1, {}],
    [() => sort({ text: '', key: 'shelf_time' }, ''), { orderByColumn: 'shelf_time', isAsc: 'desc' }],
    [() => sort({ text: '', key: 'null' }, ''), { isAsc: 'asc' }],
    [() => menuIndex.value = 2, { isAsc: 'asc', groupingId: '210' }],
  ]
  for (const [i, [step, fields]] of steps.entries()) {
    step()
    await nextTick()
    await vi.waitFor(() => expect(sentTo('product/list')[i]).toEqual({ pageNum: '1', pageSize: '20', storeId: '2', ...fields }))
  }
})
