/*
 * Drives the logic of the shop application without rendering a page: landing, classic form, photo
 * recognition, settlement step and the five-step form with its drafts. Requests go through
 * `answer` from './uni', and `phone` records the requests, storage and pages that the tests
 * inspect. Many cases concern timing, so `holdBack` keeps responses until a test releases them, in
 * any order it likes. Fake timers run throughout, and `settled` lets waiting promises finish. User
 * 7 is logged in before each test, and some tests log in another user or blank the phone number
 * halfway.
 */
import type { Row } from '@/pages/store/join/rows'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { reactive, ref } from 'vue'
import { newJinqianbaJoinForm, newStoreJoinForm } from '@/common/api/store-join-forms'
import { launchApp } from '@/common/platform/other-apps'
import { useGlobalStore, useUserStore } from '@/common/stores'
import { firstProblem } from '@/common/utils/checks'
import { useUpdateImg } from '@/components/form/upload-grid/use-update-img'
import { readDraft, writeDraft } from '@/pages/store/join/drafts'
import { recognisedDate } from '@/pages/store/join/recognition'
import { checksOf } from '@/pages/store/join/rows'
import { newFormThreeChildTwo } from '@/pages/store/join/steps/legal-person'
import { newFormThreeChildThree } from '@/pages/store/join/steps/license'
import { newFormThreeChildFour } from '@/pages/store/join/steps/settlement'
import { useApplication } from '@/pages/store/join/use-application'
import { classicChecks } from '@/pages/store/join/use-classic-form'
import { useLanding } from '@/pages/store/join/use-landing'
import { useMccChoice } from '@/pages/store/join/use-mcc-choice'
import { usePhoneCheck } from '@/pages/store/join/use-phone-check'
import { useStepper } from '@/pages/store/join/use-stepper'
import { answer, phone } from './uni'

/**
 * Sets both the stored token and the user store, since code may look at either. Calling it again
 * within a test changes the user without a logout in between, which the draft test needs.
 */
function logIn(userId: string, number = '13800138000') {
  phone.storage.set('token', userId)
  Object.assign(useUserStore(), { isLogin: true, userInfo: { userId, phone: number } })
}

beforeEach(() => {
  vi.useFakeTimers()
  logIn('7')
})
// Gives the real clock back, so that fake time doesn't leak out of a test.
afterEach(() => vi.useRealTimers())

/**
 * Advancing by zero fires timers already due and lets chains of promises run on, without any real
 * waiting.
 */
const settled = () => vi.advanceTimersByTimeAsync(0)

/** Keeps the responses at a path back. The result sends the one to the n-th request. */
function holdBack(path: string) {
  // One resolver for each request, in the order they were sent and counted from 0. Releasing a
  // request that hasn't been sent yet throws, so a test must trigger it first.
  const waiting: ((envelope: object) => void)[] = []
  answer(path, () => new Promise<object>(resolve => waiting.push(resolve)))
  return (index: number, data?: unknown, more = {}) => {
    // `more` is spread last, so `{ code: 500 }` overrides the success code.
    waiting[index]({ code: 200, data, ...more })
    return settled()
  }
}

/**
 * Calls `cards()` anew each time, so the rows fit the present state of the form. The cast is
 * needed because `filter` with a plain condition doesn't narrow the union.
 */
const rowsOf = <Kind extends Row['kind']>(step: { cards: () => Row[][] }, kind: Kind) => step.cards().flat().filter(row => row.kind === kind) as Extract<Row, { kind: Kind }>[]
/**
 * Besides the url this gives the handlers passed along with it. Calling one of them plays the part
 * of the opened page sending back its choice.
 */
const lastOpened = () => vi.mocked(uni.navigateTo).mock.lastCall![0] as { url: string, events: Record<string, (value: object) => void> }

describe('the landing', () => {
  // States 1 and 3 have result pages; an unknown state and missing data both lead to the choice of
  // type, like state 0.
  it.each([[{ state: 1 }, 'success?type=success'], [{ state: 3 }, 'success?type=error'], [{ state: 0 }, 'type'], [{ state: 9 }, 'type'], [null, 'type']])('leads from %j to %s', async (data, page) => {
    answer('register/state', { code: 200, data })
    await useLanding().apply()
    expect(lastOpened().url).toBe(`/pages/store/join/${page}`)
  })

  // Confirming opens the page for binding a number, declining goes back one step. In both cases no
  // request may go out, not even the one for the state.
  it.each([[true, ['/pages/public/account/binding'], 0], [false, [], 1]])('lets nobody apply without a phone number (confirm: %s)', async (confirm, opened, backs) => {
    logIn('7', '')
    phone.pages.push({ route: 'a' }, { route: 'b' })
    uni.showModal = vi.fn(({ success }) => success({ confirm })) as any
    await useLanding().apply()
    expect(vi.mocked(uni.navigateTo).mock.calls.map(([{ url }]) => url)).toEqual(opened)
    expect(uni.navigateBack).toHaveBeenCalledTimes(backs)
    expect(phone.requests).toEqual([])
  })

  it.each([['Android', [{ pname: 'a.b' }]], ['iOS', [{ action: 'ab://' }]], ['other', []]])('starts the merchants\' app on %s', (name, launched) => {
    const launchApplication = vi.fn()
    vi.stubGlobal('plus', { os: { name }, runtime: { launchApplication } })
    launchApp({ packageName: 'a.b', urlScheme: 'ab://' })
    // Compares just the first argument of each call, so callbacks passed after it don't matter.
    // Android is started by package name, iOS by url scheme, and any other system not at all.
    expect(launchApplication.mock.calls.map(([app]) => app)).toEqual(launched)
  })
})

describe('the classic application', () => {
  it('tells its checks in their order', () => {
    const all = { ...newStoreJoinForm(), isPhysical: true, consent: false, phoneVerified: false }
    // Each key is the problem expected first, each value the change that cures it.
    // `Object.entries` keeps the order in which these keys are written, so moving a line here
    // changes the order being tested. Some values show how little is enough: one of the two id
    // card pictures will do, and a ratio of 0 counts as chosen.
    const mends = Object.entries({
      'store.qsrdpmc': { name: 'x' },
      'store.qxzzzlx': { licenseType: '1' },
      'store.qscyyzz': { licenseImgs: ['x'] },
      'store.请上传店铺头像': { logo: 'x' },
      'store.qsrzzjgdm': { creditCode: 'x' },
      'store.qxzyyzzdz': { licenseAddrProvince: 1 },
      'store.qsryyzzxxdz': { licenseAddrDetail: 'x' },
      'store.qscdpmtz': { isPhysical: false },
      'store.qsrfrxm': { legalPrincipalName: 'x' },
      'store.qsrfrsfzhm': { legalPrincipalIdcard: 'x' },
      'store.qscfrsfzzp': { legalPrincipalIdcardImgs: ['', 'back'] },
      'store.qsrdzxm': { shopkeeperName: 'x' },
      'store.qsrdzdh': { shopkeeperTelephone: 'x' },
      'public.请先阅读并同意用户协议': { consent: true },
      '请输入商务手机号': { businessPhone: 'x' },
      '请先输入正确的店主电话': { phoneVerified: true },
      '请选择赠予积分激励储备折扣比例': { letRatio: 0 },
    })
    for (const [problem, mend] of mends) {
      // One object serves as both arguments, because it holds `consent` and `phoneVerified` beside
      // the fields of the form.
      expect(firstProblem(classicChecks(all, all))).toBe(problem)
      Object.assign(all, mend)
    }
    expect(firstProblem(classicChecks(all, all))).toBeUndefined()
  })

  it('counts a phone check only for the number in the field', async () => {
    const respond = holdBack('store/check')
    const number = ref('23700000001')
    const { phoneVerified, phoneError, checkPhone, phoneChecked } = usePhoneCheck(number)
    await checkPhone()
    // A malformed number is refused on the spot, without a request.
    expect([phoneError.value, phone.requests.length]).toEqual(['手机号格式有误', 0])

    number.value = '13700000001'
    // Not awaited, since the response is held back and the test itself has to release it on the
    // next line.
    checkPhone()
    await respond(0)
    expect(phoneVerified.value).toBe(true)
    checkPhone()
    // Changes the number while its check is under way. The success that follows belongs to
    // 13700000001 and must not vouch for 13700000002.
    number.value = '13700000002'
    await respond(1)
    expect(phoneVerified.value).toBe(false)
    phoneChecked() // the number has changed since its field was left
    // The second call finds the same number already being checked and sends nothing: two earlier
    // requests and this one make three.
    phoneChecked()
    expect(phone.requests).toHaveLength(3)
    await respond(2, { msg: '已绑定' }, { code: 500 })
    expect([phoneVerified.value, phoneError.value]).toEqual([false, '已绑定'])
  })

  // The form holds percent and the server gets a fraction with four decimals. The same form object
  // is sent twice, so a conversion done in place would turn 30 into 0.3 and then into 0.0030.
  it.each([[0, '0.0000'], [30, '0.3000'], [100, '1.0000']])('sends a gift discount of %i as %s on every try, and no country while none is known', async (letRatio, sent) => {
    answer('register/submit', { code: 500, msg: '' })
    const form = { ...newStoreJoinForm(), letRatio }
    const { submitClassic } = useApplication('1', false)
    await submitClassic(form)
    answer('phonePrefix', { code: 200, data: [{ id: 5 }] })
    await submitClassic(form)
    const bodies = phone.requests.filter(({ method }) => method === 'POST').map(({ data }) => new URLSearchParams(data))
    // `get` returns null for a field that wasn't sent. On the first try no country id was known,
    // so the field must be absent rather than empty; by the second try the answer with id 5 is
    // there.
    expect(bodies.map(body => [body.get('letRatio'), body.get('countryId')])).toEqual([[sent, null], [sent, '5']])
  })
})

it('has arrived when the server says so, though the response was lost', async () => {
  const { submitSplit } = useApplication('1', true)
  // The order of the two rounds matters, because calls to `redirectTo` add up over the loop. State
  // 3 comes first and must leave the count at 0 and the draft in place; state 1 then raises it to
  // 1 and removes the draft.
  for (const [state, pagesLeft, draft] of [[3, 0, { mchShortName: 'a' }], [1, 1, undefined]] as const) {
    writeDraft(1, { mchShortName: 'a' })
    answer('register/state', { code: 200, data: { state } })
    await submitSplit(newJinqianbaJoinForm())
    expect([vi.mocked(uni.redirectTo).mock.calls.length, readDraft(1)]).toEqual([pagesLeft, draft])
  }
})

describe('photos', () => {
  // A date must exist in the calendar: 29 February passes for 2016 but not for 2017, and month 13
  // fails. Digits may come as a number, and words or null give undefined.
  it.each([['20160229', '2016-02-29'], [19991231, '1999-12-31'], ['20170229', undefined], ['20161301', undefined], ['长期', undefined], [null, undefined]])('reads the date %s', (digits, date) => {
    expect(recognisedDate(digits)).toBe(date)
  })

  it('keeps the newer photo\'s data, and what was not read', async () => {
    const respond = holdBack('ocr/idcard')
    const step = newFormThreeChildTwo({ type: '2', merchantType: '2' })
    const [{ front, back }] = rowsOf(step, 'idCard')
    step.form.legalIdcardAddress = 'typed'
    // Setting a photo starts its recognition, so the two assignments make requests 0 and 1. They
    // are answered the other way round: the late response for the old photo must change nothing,
    // not even the address that the newer one left unread.
    front.value = 'https://files/old'
    front.value = 'https://files/new'
    await respond(1, { name: '新', num: '2', sex: '女' })
    await respond(0, { name: '旧', num: '1', sex: '男', address: '旧' })
    expect(step.form).toMatchObject({ legalName: '新', legalIdcard: '2', contactSex: 'female', legalIdcardAddress: 'typed' })

    back.value = 'https://files/limited'
    await respond(2, { start_date: '20060102', end_date: '20260102' })
    expect(step.form).toMatchObject({ legalIdcardBegin: '2006-01-02', legalIdcardExpire: '2026-01-02' })
    back.value = 'https://files/long-term'
    // A response without an end date has to empty the field. Otherwise 2026-01-02 from the
    // previous photo would stay and be taken for this card's.
    await respond(3, { start_date: '20260103' })
    expect([step.form.legalIdcardExpire, rowsOf(step, 'span')[0].to]).toEqual(['', undefined])
  })

  it('reads the first of two licence photos only', async () => {
    answer('ocr/license', { code: 200, data: { name: '店', reg_num: '9', establish_date: '20100101', valid_period: '长期' } })
    const step = newFormThreeChildThree()
    const [{ model }] = rowsOf(step, 'photos')
    // Photos are joined by commas. Adding '/b' behind '/a' leaves the first photo as it was and
    // asks nothing; once '/a' is gone, '/b' is first and is read, which makes two requests out of
    // three changes.
    for (const paths of ['/a', '/a,/b', '/b'])
      model.value = paths
    await settled()
    expect(phone.requests.map(({ data }) => new URLSearchParams(data).get('imgFile'))).toEqual(['/a', '/b'])
    expect(firstProblem(checksOf(step.cards().flat()))).toBe('store.newJoinFormTips11')
  })

  it('stores the rest of a batch after a failure, and never more than there is room for', async () => {
    uni.getSystemInfoSync = vi.fn(() => ({ platform: 'ios' })) as any
    const paths = ['a', 'b', 'c', 'd']
    // Returns four photos however many were asked for, so the limit has to be kept after the
    // choice as well.
    uni.chooseImage = vi.fn(async () => ({ tempFilePaths: paths, tempFiles: paths.map(path => ({ path })) })) as any
    // The upload of 'a' arrives but carries code 500 in its body, so failure must be judged by the
    // body and not by which callback ran.
    uni.uploadFile = vi.fn(({ filePath, success }: any) => success({ data: { code: filePath === 'a' ? 500 : 200, data: { url: filePath } } })) as any
    const { imgList, held, update } = useUpdateImg(3, { skipsFailed: true })
    // Passed as a function, so the room can be read again after another batch has taken places.
    // With two updates at once the three places go to a, b and c; 'a' fails, and 'd' doesn't move
    // up into its place.
    const room = () => 3 - held.value
    await Promise.all([update(room), update(room)])
    expect(imgList.map(({ url }) => url)).toEqual(['b', 'c'])
  })
})

describe('the settlement step', () => {
  const tips = (...numbers: number[]) => numbers.map(number => `store.newJoinFormTips${number}`)
  // The lists nest: `both` begins with `main`, because the first account's checks come before
  // those that an account type or merchant type adds.
  const main = [...tips(15, 16), 'user.请输入银行预留手机号码', ...tips(17, 18, 19)]
  const both = [...main, ...tips(20, 21, 22, 23, 24, 25, 26, 27, 28)]

  it.each([['2', 1, main], ['3', 1, main], ['2', 2, [...main, ...tips(20, 21)]], ['3', 2, both], ['1', undefined, both]])('checks for merchant type %s with account type %s', (merchantType, accountType, problems) => {
    // The merchant type is filled in after the step was built, so a step that read it once at the
    // start would fail here.
    const context = reactive({ type: '2', merchantType: '' })
    const step = newFormThreeChildFour(context)
    context.merchantType = merchantType
    if (accountType)
      rowsOf(step, 'select')[0].model.value = accountType
    // Compares every problem in order, not just the first. A check is a pair with its message in
    // second place.
    expect(checksOf(step.cards().flat()).map(([, problem]) => problem)).toEqual(problems)
  })

  it.each([['settAccount', 0], ['companyAccount', 1]] as const)('drops the branch of %s with its bank or city, and only then', (prefix, card) => {
    const step = newFormThreeChildFour({ type: '2', merchantType: '1' })
    function pick(link: number, event: string, value: object) {
      // Each account has two link rows, bank and then branch, so the second account's branch is
      // link 1 × 2 + 1 = 3.
      rowsOf(step, 'link')[card * 2 + link].open()
      lastOpened().events[event](value)
    }
    const bank = (code: string) => pick(0, 'SelectJinqianbaBnk', { code, name: code })
    const city = (code: number) => rowsOf(step, 'region')[card].choose({ ids: [1, code], names: ['省', '市'], text: '' })
    // Picks the branch afresh before each change, since an earlier change may have dropped it.
    // Code and name are joined, so an empty result proves that both are gone.
    const branchAfter = (change: () => void) => {
      pick(1, 'selectJinqianbaBranchBank', { bankNo: '77', bankName: '支行' })
      change()
      return `${step.form[`${prefix}BankBranchCode`]}${step.form[`${prefix}BankBranchName`]}`
    }
    // Bank A in city 11 is the starting point. Choosing the same again keeps the branch, while
    // bank B or city 12 clears it, as a branch belongs to one bank in one city.
    bank('A')
    city(11)
    expect([() => bank('A'), () => city(11), () => bank('B'), () => city(12)].map(branchAfter)).toEqual(['77支行', '77支行', '', ''])
  })
})

describe('the five steps', () => {
  /** A stepper whose drafts hold "/<name>" in every field that begins empty, but for these. */
  function refilled(merchantType: string, empty: string[] = []) {
    // Fields with a default of their own keep it. Those that begin empty get their name as a path,
    // so the submitted record shows where each value came from; names listed in `empty` stay ''.
    const draft = Object.fromEntries(Object.entries(newJinqianbaJoinForm()).map(([name, value]) => [name, value || (empty.includes(name) ? '' : `/${name}`)]))
    for (const step of [1, 2, 3, 4, 5] as const)
      writeDraft(step, draft)
    const submit = vi.fn()
    const stepper = useStepper({ type: '2', merchantType }, submit)
    stepper.refill()
    return { ...stepper, submit }
  }

  // Skipping the licence step removes none of the 63 fields: its values go out empty although the
  // drafts had filled them. The host is put before pictures but not before a text such as
  // `legalName`, and an empty picture stays '' instead of becoming the host alone.
  it('skips the licence for a person, and hands over 63 fields with full links and no bare host', async () => {
    useGlobalStore().global.host = 'https://files'
    answer('verifyMch', { code: 200, data: 'OK' })
    const { steps, next, consent, submit } = refilled('1', ['settleAuthPic'])
    expect(steps.value.map(({ number }) => number)).toEqual([1, 2, 4, 5])
    // Three calls lead from the first to the last of the four steps. The fourth tries to submit
    // and is held up by the missing consent.
    for (let i = 0; i < 4; i++)
      await next()
    expect(submit).not.toHaveBeenCalled()
    consent.value = true
    await next()
    const [record] = submit.mock.lastCall!
    expect(Object.keys(record)).toHaveLength(63)
    expect(record).toMatchObject({ storeOuterImg: 'https://files/storeOuterImg', settleAuthPic: '', licenseImg: '', licenseNo: '', settAccountType: 2, legalName: '/legalName' })
  })

  it('stays on a short name that is taken, and drafts the one that was checked', async () => {
    const respond = holdBack('verifyMch')
    const { steps, currentStep, next } = refilled('3')
    const { form } = steps.value[0]
    form.mchShortName = 'taken'
    next()
    await respond(0, 'NO')
    // A refused name leaves both the step and the draft of step 1 untouched, so the refilled value
    // is still stored.
    expect([currentStep.value, readDraft(1)?.mchShortName]).toEqual([0, '/mchShortName'])
    form.mchShortName = 'free'
    next()
    // Typed while 'free' is being checked. The draft must hold the name the server approved, not
    // one that slipped in afterwards.
    form.mchShortName = 'unchecked'
    await respond(1, 'OK')
    expect([currentStep.value, readDraft(1)?.mchShortName]).toEqual([1, 'free'])
  })

  it('keeps drafts from any other user, and ends them with a logout', async () => {
    const kept = () => [...phone.storage.keys()].filter(key => key.startsWith('storeJoin'))
    // A draft stored without any note of its user is still readable by the present one.
    phone.storage.set('storeJoinStepFormData1', { mchShortName: 'older' })
    expect(readDraft(1)).toEqual({ mchShortName: 'older' })
    writeDraft(2, { legalName: '甲' })
    logIn('8')
    // Elements are evaluated from left to right, so `kept()` looks at the storage after the new
    // user has tried to read. By then all drafts are gone, including the one for step 1 that
    // wasn't asked for.
    expect([readDraft(2), kept()]).toEqual([undefined, []])

    writeDraft(4, { settAccountNo: '6' })
    await useUserStore().outLogin()
    // A write that comes after the logout must not leave data behind for the next user.
    writeDraft(1, { mchShortName: 'late' })
    expect(kept()).toEqual([])
  })

  it('never offers a trade under another group, and asks for each group once', async () => {
    const respond = holdBack('jinqianba/mcc')
    const { mark, choice } = useMccChoice()
    await respond(0, [{ id: 1 }, { id: 2 }])
    // The first group's trades were requested as soon as the groups arrived. Marking group 2 now
    // adds request 2, and the response to request 1 comes while another group is marked, so it
    // must not yield a choice.
    mark(2)
    await respond(1, [{ code: 'a', name: '甲' }])
    expect(choice()).toBeUndefined()
    await respond(2, [{ code: 'b', name: '乙' }])
    expect(choice()).toEqual({ code: 'b', name: '乙', pid: 2 })
    // Going back to group 1 uses the list that arrived late, so the count stays at three requests:
    // the groups and one for each of the two groups.
    await mark(1)
    expect([choice()?.code, phone.requests.length]).toEqual(['a', 3])
  })
})
