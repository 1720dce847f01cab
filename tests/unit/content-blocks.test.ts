import type { LayoutLink } from '@/common/api/layout'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { useUserStore } from '@/common/stores'
import { recordsOf } from '@/common/utils/records'
import { barcodePicture } from '@/components/list/blank/components/barcode'
import { useMemberCode } from '@/components/list/blank/components/use-member-code'
import { visibleIcons } from '@/components/list/commonly-icon/visible-icons'
import { cornerOf } from '@/components/list/fixed-button/corner'
import { zonePlace } from '@/components/list/hot-zones/zone-place'
import { isForShopper } from '@/components/list/hot/is-for-shopper'
import { withAccount } from '@/components/list/image/linked-account'
import { arrangeCube } from '@/components/list/magic-cube/arrange'
import { placeOf } from '@/components/list/order-reminder/place'
import { answer, phone, reconnect } from './uni'

const isShown = ref(true)
vi.mock('@/common/hooks/use-page-shown', () => ({ usePageShown: () => isShown }))

it('finds the records of a list in whatever stands in its place', () => {
  expect([undefined, null, 'text', 7, {}, [null, { id: 1 }, 'x', undefined]].map(list => recordsOf(list as object[]))).toEqual([[], [], [], [], [], [{ id: 1 }]])
})

it('keeps a hot zone on its part of the picture', () => {
  expect(zonePlace({ left: 93.1, top: 52.3, width: 465.5, height: 261.5 }, [931, 523])).toEqual({ left: '10.00%', top: '10.00%', width: '50.00%', height: '50.00%' })
  expect(zonePlace({ left: 0, top: 0, width: 345, height: 490 }, [345, 490])).toMatchObject({ width: '100.00%', height: '100.00%' })
})

describe('a cube of pictures', () => {
  it('grows by a row of the free grid, and places each cell in it', () => {
    const cells = [{ startX: 0, startY: 0, endX: 1, endY: 3, height: 320 }, { startX: 2, startY: 1, endX: 2, endY: 1, height: 80 }]
    const { box, cells: placed } = arrangeCube(1, cells, 8)
    expect(box.height).toBe('640rpx')
    expect(placed.map(({ style }) => [style.left, style.top, style.width, style.height])).toEqual([['0%', '0rpx', '50%', '640rpx'], ['50%', '160rpx', '25%', '160rpx']])
    expect(arrangeCube(1, [], 0).box.height).toBe('0rpx')
  })

  it.each([[2, 2], [3, 2], [4, 3], [5, 3], [6, 3], [7, 3], [8, 3], ['9', 4]])('of arrangement %s leaves no hole for its %i pictures, and draws further ones, too', (layoutType, count) => {
    const { box, cells } = arrangeCube(layoutType, Array.from({ length: 6 }, () => ({})), 4)
    const areas = String(box.gridTemplateAreas).match(/[a-z]/g)!
    expect(cells.slice(0, count).map(({ style }) => style.gridArea)).toEqual([...new Set(areas)])
    expect(cells).toHaveLength(6)
  })
})

describe('a picture about an account or an invitation', () => {
  const to = (linkUrl: string) => [{ left: 0, top: 0, width: 1, height: 1, link: { linkUrl } }]
  const held = (money: unknown) => [{ strategy: 'jifen', money: money as number }]

  it.each<[string, ...Parameters<typeof isForShopper>, boolean]>([
    ['invitations for beginners', to('/pages/invite/index?from=banner'), undefined, { isLogin: true, level: 1, accounts: [] }, false],
    ['invitations for guests', to('/pages/invite/index'), undefined, { isLogin: false, accounts: [] }, false],
    ['invitations for the next level', to('/pages/invite/index'), undefined, { isLogin: true, level: '2', accounts: [] }, true],
    ['a page with a similar name', to('/pages/invite/indexes'), undefined, { isLogin: false, accounts: [] }, true],
    ['an empty account', [], 'jifen', { isLogin: true, accounts: held('0.00') }, false],
    ['an account that holds a cent', [], 'jifen', { isLogin: true, accounts: held(0.01) }, true],
    ['an account of the last user', [], 'jifen', { isLogin: false, accounts: held(5) }, false],
  ])('is shown to those it concerns: %s', (_, zones, account, shopper, expected) => {
    expect(isForShopper(zones, account, shopper)).toBe(expected)
  })

  it.each<[LayoutLink | undefined, LayoutLink | undefined]>([
    [{ linkUrl: '/pages/digitIntegral/index' }, { linkUrl: '/pages/digitIntegral/index?account=jifen' }],
    [{ linkUrl: '/pages/a?b=1' }, { linkUrl: '/pages/a?b=1&account=jifen' }],
    [{ isOther: true, linkUrl: 'https://a.example' }, { isOther: true, linkUrl: 'https://a.example?account=jifen' }],
    ...[{ pageType: 2, pageUrl: 'userInfo', linkUrl: 'x' }, { isPopup: true, linkUrl: 'uid' }, { isLayoutForm: true, linkUrl: '12' }, undefined].map((link): [LayoutLink | undefined, LayoutLink | undefined] => [link, link]),
  ])('tells the page behind %j which account it is about', (link, expected) => {
    const before = JSON.stringify(link)
    expect(withAccount(link, 'jifen')).toEqual(expected)
    expect(JSON.stringify(link)).toBe(before)
  })
})

it('shows the way to the queue\'s figures only to those on the list', () => {
  const icons = [{ text: 'queue', link: { linkUrl: '/pages/charts/queue' } }, { text: 'no link' }]
  const texts = (phone?: string) => visibleIcons(icons, phone, ['13800138000']).map(({ text }) => text)
  expect([texts(), texts('13900139000'), texts('13800138000')]).toEqual([['no link'], ['no link'], ['queue', 'no link']])
})

it('keeps floating things clear of the bars', () => {
  const at = (buttonPosition: number, hasTabbar = true) => cornerOf({ buttonPosition, positionX: 20, positionY: 50 }, hasTabbar)
  expect([at(0), at(1), at(2), at(3), at(3, false)]).toEqual([
    { left: '40rpx', top: '94px' },
    { right: '40rpx', top: '94px' },
    { left: '40rpx', bottom: '50px' },
    { right: '40rpx', bottom: '101px' },
    { right: '40rpx', bottom: '50px' },
  ])
  const ticker = (componentPosition: number) => placeOf({ componentPosition, paddingTop: 10, paddingBottom: 15 })
  expect([ticker(1), ticker(4), ticker(5)]).toEqual([{ top: '54px', left: '30rpx' }, { bottom: '20rpx', right: '30rpx' }, {}])
})

describe('the member code', () => {
  let scope = effectScope()
  let codes = 0

  beforeEach(() => {
    vi.useFakeTimers()
    scope = effectScope()
    isShown.value = true
    codes = 0
    answer('foreign/getCode', () => ({ code: 200, data: `code ${++codes}` }))
    phone.storage.set('token', 'x')
  })
  afterEach(() => {
    scope.stop()
    vi.useRealTimers()
  })

  const settle = (time = 0) => vi.advanceTimersByTimeAsync(time)

  it('is renewed every ten minutes while it can be seen, and gone when it cannot', async () => {
    const user = useUserStore()
    const { code } = scope.run(useMemberCode)!
    await settle()
    expect([code.value, codes]).toEqual([undefined, 0])

    user.isLogin = true
    await settle()
    expect(code.value).toBe('code 1')
    await settle(600_000)
    expect(code.value).toBe('code 2')

    isShown.value = false
    await settle(3_600_000)
    expect([code.value, codes]).toEqual([undefined, 2])
    isShown.value = true
    await settle()
    expect(code.value).toBe('code 3')

    user.isLogin = false
    await settle(3_600_000)
    expect([code.value, codes]).toEqual([undefined, 3])
  })

  it('does not come back with a response that was under way when it went', async () => {
    answer('foreign/getCode', () => new Promise(done => setTimeout(done, 500, { code: 200, data: 'late' })))
    const user = useUserStore()
    user.isLogin = true
    const { code } = scope.run(useMemberCode)!
    await settle(100)
    user.isLogin = false
    await settle(700_000)
    expect([code.value, phone.requests.length]).toEqual([undefined, 1])
  })

  it('says why there is none, and comes with the network', async () => {
    answer('foreign/getCode', { code: 500, msg: '会员码已停用' })
    useUserStore().isLogin = true
    const { code, failure } = scope.run(useMemberCode)!
    await settle()
    expect([code.value, failure.value]).toEqual([undefined, '会员码已停用'])

    answer('foreign/getCode', { errMsg: 'request:fail' })
    isShown.value = false
    await settle()
    isShown.value = true
    await settle()
    answer('foreign/getCode', { code: 200, data: 'found' })
    reconnect()
    await settle(1000)
    expect([code.value, failure.value]).toEqual(['found', ''])
  })

  it('is drawn as bars, or not at all', () => {
    const bars = decodeURIComponent(barcodePicture('2800')!.split(',')[1])
    // Start, digits in pairs, the check digit and the stop sign: 11 units each, and 13 for the last
    expect(bars).toContain('viewBox="0 0 57 1"')
    expect(barcodePicture('会员')).toBeUndefined()
  })
})
