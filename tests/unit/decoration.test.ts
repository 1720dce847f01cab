/*
 * Checks how a page's stored layout becomes what the screen shows. The layout is JSON text of
 * records; useLayoutPage sorts them into blocks, pop-ups, page style, share record and
 * advertisement, and useLayoutTabPage feeds it with pages of the app's configuration. Smaller
 * tests cover the helpers for sizes, bar colours and old option names. The rest deals with events:
 * the registry that shows and hides tab bodies, and pop-ups opened by key, where a call may come
 * before its pop-up is drawn. Registry and stores are shared state, so tests set what they rely
 * on.
 */
import type { LayoutItem, LayoutPage } from '@/common/api/layout'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { normalizeComponentOption, showPagePopup, tabPageEventRegistry, toRpx, useLayoutPage, useLayoutTabPage, useTabPageLifecycle } from '@/common/decoration'
import { dueAdvertising } from '@/common/decoration/advertising'
import { barColour, barTextColour } from '@/common/decoration/bar-colour'
import { onPagePopup } from '@/common/decoration/popups'
import { mpShare } from '@/common/share'
import { useInitStore, useUserStore } from '@/common/stores'
import { withCodes } from '@/common/utils/code'
import { answer, phone } from './uni'

// The composables run here outside a component, where Vue's mounting hooks have nothing to attach
// to. Both are replaced by empty spies and the rest of Vue stays real.
vi.mock('vue', async original => ({ ...await original<object>(), onMounted: vi.fn(), onUnmounted: vi.fn() }))

/**
 * The fields in more come last, so they override the defaults, such as the page name.
 */
const pageOf = (items: unknown, more: object = {}) => withCodes<LayoutPage>({ pageId: 1, pageName: '首页', pageType: 1, text: { pageLayout: JSON.stringify(items) }, ...more })
const names = ({ componentsList }: ReturnType<typeof useLayoutPage>) => componentsList.map(block => block.components)

it('draws the editor\'s sizes at twice their number, whatever they come as', () => {
  // Numeric text counts as a number, so '5' gives 10rpx, while missing or unreadable sizes give
  // 0rpx. Since map also passes an index, a second parameter of toRpx would be filled by it here.
  expect([undefined, null, 0, '', 7, 7.5, '5', 'wide'].map(toRpx)).toEqual(['0rpx', '0rpx', '0rpx', '0rpx', '14rpx', '15rpx', '10rpx', '0rpx'])
})

it('lays see-through bar colours over white, and writes on them so that it can be read', () => {
  // Each channel is mixed with white by its alpha and cut down to a whole number: 34 × 0.3 + 255 ×
  // 0.7 is 188.7, so 188, or bc. Alpha 0 leaves pure white.
  expect(['rgba(0, 0, 0, 0.5)', 'rgba(245, 34, 45, 0.3)', 'rgb(18, 52, 86)', 'rgba( 255,+255, 255, 1)', 'rgba(1, 2, 3, 0)'].map(barColour))
    .toEqual(['#7f7f7f', '#fcbcc0', '#123456', '#ffffff', '#ffffff'])
  // An exact '#000000' stands even on a black bar. With no text colour given, a white bar gets
  // black.
  expect([barTextColour('#000000', '#000000'), barTextColour('white', '#fe5c15'), barTextColour(undefined, '#ffffff')]).toEqual(['#000000', '#ffffff', '#000000'])
})

describe('normalizeComponentOption', () => {
  // Renaming depends on the component: goodsRadiusTop turns into radiusTop for seckill but stays
  // for notice. A value already under the new name wins, so radiusBottom remains 3. For
  // fixedButton an isDefault of 1 or 0 overrides type, and null entries drop out. The name
  // '__proto__' must not find a set of renames through the prototype of a lookup object.
  it.each<[string, object, object]>([
    ['seckill', { goodsRadiusTop: 8, goodsRadiusBottom: 0, radiusBottom: 3 }, { radiusTop: 8, goodsRadiusBottom: 0, radiusBottom: 3 }],
    ['businessList', { storeNameColor: 'red', goodsMargin: 4, goodsRadiusTop: 2 }, { goodsNameColor: 'red', storeMargin: 4, radiusTop: 2 }],
    ['fixedButton', { list: [{ url: 'a', type: 0, isDefault: 1, extra: 1 }, { type: 2, isDefault: 0 }, { type: 2 }, null] }, { list: [{ url: 'a', type: 1 }, { type: 0 }, { type: 2 }] }],
    ['fixedButton', {}, { list: [] }],
    ['commonlyIcon', { rowNumber: 3 }, { rowNumber: 4, titleShow: true }],
    ['commonlyIcon', { rowNumber: 5, titleShow: false }, { rowNumber: 5, titleShow: false }],
    ['orderIcon', { titleList: '' }, { titleList: [] }],
    ['notice', { goodsRadiusTop: 8 }, { goodsRadiusTop: 8 }],
    ['__proto__', { goodsRadiusTop: 8 }, { goodsRadiusTop: 8 }],
  ])('reads the options of %s', (componentsName, given, expected) => {
    const item = { componentsName, ...given }
    // The text is compared before and after, because normalising must work on a copy and leave the
    // stored record as it was.
    const before = JSON.stringify(item)
    expect(normalizeComponentOption(componentsName, item)).toEqual({ componentsName, ...expected })
    expect(JSON.stringify(item)).toBe(before)
  })

  it('leaves no part of the purchase bar undecided', () => {
    const option = normalizeComponentOption('purchase', { componentsName: 'purchase', showCartButton: false, buyButtonRadius: 0 })
    // A given false or 0 is a decision and stays; only absent options take a default, such as the
    // cart button's radius of 20.
    expect(option).toMatchObject({ layoutType: 1, showCartButton: false, showBuyButton: true, buyButtonRadius: 0, cartButtonRadius: 20 })
  })
})

describe('useLayoutPage', () => {
  it('takes a page apart: blocks, pop-ups, style and share record', () => {
    const page = useLayoutPage()
    page.setPageOption(pageOf([
      { componentsName: 'page', styleType: '1', paddingTop: 5, paddingX: 10, type: '1', backgroundColor: 'red' },
      { componentsName: 'notice' },
      { componentsName: 'image', _componentsHidden: true },
      { componentsName: 'popup', uid: 'hello' },
      { componentsName: 'share', type: '1', title: 'Look', desc: 'here', imgUrl: '/a.png' },
    ]), false, { id: 3 })
    // A key starts with the record's position in the whole layout, so the page record and the
    // hidden image leave gaps: 1, then 3. The 13 digits at the end are masked for the comparison.
    expect(page.componentsList.map(({ key }) => key.replace(/\d{13}$/, 'T'))).toEqual(['1-notice-T', '3-popup-T'])
    expect(page.popupComponentsList.value.map(({ option }) => option.uid)).toEqual(['hello'])
    // Top 5 and sides 10 are doubled to 10rpx and 20rpx, and the bottom, which is not given,
    // becomes 0rpx.
    expect(page.pageStyle.value).toEqual({ padding: '10rpx 20rpx 0rpx 20rpx', backgroundColor: 'red' })
    // The third argument of setPageOption ends up as the parameters of the share record.
    expect(mpShare.value).toEqual({ title: 'Look', appDesc: 'here', path: '', imageUrl: '/a.png', appParams: { id: 3 } })
    expect(page.isDefaultShare.value).toBe(false)
    page.setPageBackgroundImage({ url: 'https://a.example/b.png', height: 200 })
    // The picture's height goes out in px as it is, without the doubling that the paddings get.
    expect(page.pageStyle.value).toMatchObject({ backgroundImage: 'url("https://a.example/b.png")', backgroundSize: '100% 200px' })
  })

  it('keeps one list for its life, and exactly the blocks of the last page in it', () => {
    const page = useLayoutPage()
    const list = page.componentsList
    // Ten blocks first, then two: the second call must also remove the surplus eight from the same
    // array.
    page.setPageOption(pageOf(Array.from({ length: 10 }, () => ({ componentsName: 'blank' }))))
    page.setPageOption(pageOf([{ componentsName: 'notice' }, { componentsName: 'search' }]), true)
    expect(names(page)).toEqual(['notice', 'search'])
    // A page without a layout text leaves the blocks alone, and its empty name becomes an
    // invisible mark so that the title is not empty.
    page.setPageOption(withCodes({ pageId: 1, pageName: '', pageType: 1 }))
    expect(names(page)).toEqual(['notice', 'search'])
    expect(page.layoutPageTitle.value).toBe('\u200E')
    // Whoever took the array at the start still sees the current blocks, so it has to be changed
    // in place and never replaced.
    expect(page.componentsList).toBe(list)
  })

  it('passes over records that are no blocks', () => {
    const page = useLayoutPage()
    // A record counts only if it is an object with a componentsName, which leaves out {} and [] as
    // well as null, text and numbers.
    page.setPageOption(pageOf([null, 'notice', 7, {}, [], { componentsName: 'notice' }]))
    expect(names(page)).toEqual(['notice'])
  })

  // The first text is no JSON; the other two parse, but not to a list. The throw has to come
  // before the old blocks are cleared, or a failed refresh would empty the screen.
  it.each(['{', '{}', '7'])('refuses a layout that reads %s, and keeps what is on screen during a refresh', (pageLayout) => {
    const page = useLayoutPage()
    page.setPageOption(pageOf([{ componentsName: 'notice' }]))
    expect(() => page.setPageOption({ ...pageOf([]), text: { pageLayout } }, true)).toThrow()
    expect(names(page)).toEqual(['notice'])
  })

  it('shows an advertisement once, and not again after it was closed', () => {
    const advertised = pageOf([{ componentsName: 'popAdvertising', openAd: true, showType: 1, imgUrl: 'a' }])
    const page = useLayoutPage()
    page.setPageOption(advertised)
    expect(page.advertisingSetting.value.openAd).toBe(true)
    page.closeAdvertising()
    // The same page arrives again as a refresh, and having been closed outweighs its openAd.
    page.setPageOption(advertised, true)
    expect(page.advertisingSetting.value.openAd).toBe(false)
  })
})

// Each call takes the record of the last showing and returns the next one, or undefined once the
// count of 2 is used up. A new day or another picture starts again at 1.
it('counts the showings of an advertisement by day and picture', () => {
  const setting = { openAd: true, showType: 2, count: 2, imgUrl: 'a' }
  const first = dueAdvertising(setting, undefined, '2026-01-01')!
  const second = dueAdvertising(setting, first, '2026-01-01')!
  expect([first.frequency, second.frequency, dueAdvertising(setting, second, '2026-01-01')]).toEqual([1, 2, undefined])
  expect(dueAdvertising(setting, second, '2026-01-02')!.frequency).toBe(1)
  expect(dueAdvertising({ ...setting, imgUrl: 'b' }, second, '2026-01-01')!.frequency).toBe(1)
})

describe('tabPageEventRegistry', () => {
  const told: string[] = []
  beforeEach(() => {
    told.length = 0
    // The registry outlives a test, so bodies left by an earlier one would add their own lines to
    // told.
    tabPageEventRegistry.emits.clear()
    for (const key of ['0', 'tabbarUser', '3'])
      tabPageEventRegistry.on({ key, onShow: () => told.push(`show ${key}`), onHide: () => told.push(`hide ${key}`) })
  })

  it('shows one tab and hides all others', () => {
    tabPageEventRegistry.onShow('tabbarUser')
    expect(told).toEqual(['show tabbarUser', 'hide 0', 'hide 3'])
  })

  it('hides all when the shown page is no tab body\'s', () => {
    tabPageEventRegistry.onShow('7')
    tabPageEventRegistry.onReachBottom('7')
    // The bodies are told in the order they registered. A plain object would list the numeric key
    // 3 before tabbarUser.
    expect(told).toEqual(['hide 0', 'hide tabbarUser', 'hide 3'])
  })

  it('runs the handlers of whichever body registered last', () => {
    const first = useTabPageLifecycle('5')
    first.onReachBottom(() => told.push('first'))
    first.onShow(() => told.push('first shown'))
    tabPageEventRegistry.onReachBottom('5')
    useTabPageLifecycle('5').onShow(() => told.push('second shown'))
    tabPageEventRegistry.onReachBottom('5')
    tabPageEventRegistry.onShow('5')
    // Had the first body's handler survived, a second 'first' would stand here. The slice leaves
    // out the hide lines of the other tabs that follow.
    expect(told.slice(0, 2)).toEqual(['first', 'second shown'])
  })
})

it('waits for the configuration that is on its way, and asks for a new one on a refresh', async () => {
  answer('system/api/config/init', { code: 200, pages: [pageOf([{ componentsName: 'notice' }])] })
  const page = useLayoutTabPage()
  // Both want the configuration at the same moment and must share one request; only the refresh
  // below may send a second.
  await Promise.all([useInitStore().getAppConfig(), page.getPageInfo(1)])
  expect(names(page)).toEqual(['notice'])
  expect(phone.requests).toHaveLength(1)
  await page.getPageInfo(1, true)
  expect(phone.requests).toHaveLength(2)
})

it('reads a page of the configuration again once that speaks another language', async () => {
  const init = useInitStore()
  init.tabbarPage = [pageOf([{ componentsName: 'notice' }])]
  const page = useLayoutTabPage()
  await page.getPageInfo(1)
  init.tabbarPage = [pageOf([{ componentsName: 'notice' }, { componentsName: 'hot' }], { pageName: 'Home' })]
  // Nothing is awaited after the event, so the page has to read the new configuration
  // synchronously.
  uni.$emit('appLocaleChange')
  expect([page.layoutPageTitle.value, names(page)]).toEqual(['Home', ['notice', 'hot']])
})

describe('checkNewUser', () => {
  const welcome: LayoutItem = { componentsName: 'popup', uid: 'welcome', correlateEvent: 'newUser' }
  const opened = vi.fn()

  async function visit(items: LayoutItem[]) {
    opened.mockClear()
    uni.$on('layoutPagePopupShow', opened)
    useInitStore().tabbarPage = [pageOf(items)]
    const page = useLayoutTabPage()
    await page.getPageInfo(1)
    // Called twice on purpose: the first call uses up the welcome, and the second must find
    // nothing to do.
    page.checkNewUser('home')
    page.checkNewUser('home')
  }

  it('welcomes a new user once', async () => {
    Object.assign(useUserStore(), { isLogin: true, newUser: true })
    await visit([welcome])
    expect(opened.mock.calls).toEqual([[{ key: 'welcome', pageId: 'home' }]])
  })

  it('keeps the welcome for later when the page has none, or nobody is logged in', async () => {
    Object.assign(useUserStore(), { isLogin: true, newUser: true })
    await visit([])
    useUserStore().isLogin = false
    await visit([welcome])
    expect(opened).not.toHaveBeenCalled()
    // Neither visit may spend the mark of a new user, so asking for it afterwards still gives
    // true.
    expect(useUserStore().checkHasNewUser().user).toBe(true)
  })

  it('keeps every call until its pop-up is drawn, and opens it once', () => {
    const keys = ['user', 'store']
    const shown: string[] = []
    // Nobody listens yet, so both calls have to wait. Each key is then registered twice, and only
    // the first registration may receive the waiting call.
    keys.forEach(key => showPagePopup({ key }))
    for (const key of [...keys, ...keys])
      onPagePopup(() => key, () => shown.push(key))
    expect(shown).toEqual(keys)
  })

  it('opens pop-ups by key and page', () => {
    uni.$on('layoutPagePopupShow', opened)
    showPagePopup({ key: 'a', pageId: '12' })
    expect(opened).toHaveBeenLastCalledWith({ key: 'a', pageId: '12' })
  })
})
