/*
 * Holds the classic application as one reactive form and derives from it both the rows on screen
 * and the checks before submission. Input rows, pickers and photo recognition all write into that
 * form, and `sections` is computed again from it. The checks are a separate list because their
 * order differs from that of the rows; the two are tied together by the labels. `checks` has to be
 * awaited, as it may wait for the server's answer on the shopkeeper's phone number.
 */
import type { RegionChoice, Row } from './rows'
import type { StoreJoinForm } from '@/common/api/store-join-forms'
import type { Check } from '@/common/utils/checks'
import { computed, reactive, ref, toRef } from 'vue'
import { recognizeBusinessLicense, recognizeIdCard } from '@/common/api/recognition'
import { getLicenseTypeList } from '@/common/api/store-join'
import { newStoreJoinForm } from '@/common/api/store-join-forms'
import { useRecord } from '@/common/hooks/use-load'
import { recordsOf } from '@/common/utils/records'
import { fillIn, recognised } from './recognition'
import { asked, fieldOf, hoursRow, loadProblem, pickPlace, rowsFor } from './rows'
import { usePhoneCheck } from './use-phone-check'

/**
 * The ids are numbers and the names carry the sign: `percents(6, 15, 1)` runs from 6% to 20%,
 * `percents(0, 11, 10)` from 0% to 100%.
 */
const percents = (first: number, count: number, step: number) => Array.from({ length: count }, (_, i) => first + i * step).map(id => ({ id, name: `${id}%` }))
const promotionDiscounts = percents(6, 15, 1)
/**
 * Zero is a real choice here, so the check on `letRatio` compares with an empty string; a plain
 * truth test would turn 0% down.
 */
const giftDiscounts = percents(0, 11, 10)

/**
 * Shared by the rows and the checks, because a check refers to its row by label. A label changed
 * in only one of them would break that tie.
 */
const addressLabels = (isPhysical: boolean) => isPhysical
  ? { region: '营业执照注册地址', street: '实际经营地址' }
  : { region: 'store.yyzzdz', street: 'store.yyzzxxdz' }

/** In the order in which they are told, which is not that of the screen. */
export function classicChecks(form: StoreJoinForm, state: Record<'isPhysical' | 'consent' | 'phoneVerified', boolean>): Check[] {
  const { isPhysical, consent, phoneVerified } = state
  const { region, street } = addressLabels(isPhysical)
  return [
    [form.name, 'store.qsrdpmc', fieldOf('store.dpmc')],
    [form.licenseType, 'store.qxzzzlx', fieldOf('store.zzlx')],
    [form.licenseImgs.length, 'store.qscyyzz', fieldOf('store.yyzz')],
    [form.logo, 'store.请上传店铺头像', fieldOf('store.店铺头像')],
    [form.creditCode, 'store.qsrzzjgdm', fieldOf('统一社会信用代码')],
    [form.licenseAddrProvince !== '', 'store.qxzyyzzdz', fieldOf(region)],
    [form.licenseAddrDetail, 'store.qsryyzzxxdz', fieldOf(street)],
    [!isPhysical || form.realScenePhoto, 'store.qscdpmtz', fieldOf('store.dpmtz')],
    [form.legalPrincipalName, 'store.qsrfrxm', fieldOf('store.frxm')],
    [form.legalPrincipalIdcard, 'store.qsrfrsfzhm', fieldOf('store.frsfzhm')],
    [form.legalPrincipalIdcardImgs.some(Boolean), 'store.qscfrsfzzp', fieldOf('store.frsfzzp')],
    [form.shopkeeperName, 'store.qsrdzxm', fieldOf('store.fzrxm')],
    [form.shopkeeperTelephone, 'store.qsrdzdh', fieldOf('store.fzrdh')],
    [consent, 'public.请先阅读并同意用户协议'],
    [form.businessPhone, '请输入商务手机号', fieldOf('商务手机号')],
    [phoneVerified, '请先输入正确的店主电话', fieldOf('store.fzrdh')],
    [form.letRatio !== '', '请选择赠予积分激励储备折扣比例', fieldOf('赠予折扣')],
  ]
}

/** The models of the three documents' uploaders. What is read from a photo goes into the form. */
function documentsOf(form: StoreJoinForm) {
  // The uploader works with one comma-separated string, the form with an array. An empty string
  // has to become an empty array: splitting it would give one empty entry, and the check on the
  // length would pass without a photo.
  const license = computed({ get: () => form.licenseImgs.join(), set: paths => form.licenseImgs = paths ? paths.split(',') : [] })
  const sides = toRef(form, 'legalPrincipalIdcardImgs')
  // Only the first entry is replaced, so a back side that was uploaded earlier stays. The setter
  // for the back writes both entries, which keeps the front at index 0 even while it is still
  // empty.
  const front = computed({ get: () => sides.value[0] ?? '', set: link => sides.value[0] = link })
  return {
    license: recognised(
      license,
      imgFile => recognizeBusinessLicense({ imgFile, side: 'face' }),
      ({ reg_num }) => fillIn(form, { creditCode: reg_num }),
    ),
    front: recognised(
      front,
      imgFile => recognizeIdCard({ imgFile, side: 'face' }),
      ({ name, num }) => fillIn(form, { legalPrincipalName: name, legalPrincipalIdcard: num }),
    ),
    back: computed({ get: () => sides.value[1] ?? '', set: link => sides.value = [front.value, link] }),
  }
}

/** The classic application for a store of that type: its fields in their five sections, and its checks. */
export function useClassicForm(type: string) {
  const isPhysical = type === '2'
  const labels = addressLabels(isPhysical)
  const form = reactive(newStoreJoinForm())
  const consent = ref(false)
  const { input, photo, field } = rowsFor(form)
  const { license, front, back } = documentsOf(form)
  // Typing in this field withdraws the verification at once, so `phoneVerified` counts only for
  // the number that is there now.
  const { phoneVerified, phoneError, checkPhone, phoneChecked } = usePhoneCheck(field('shopkeeperTelephone'))
  const licenseTypes = useRecord(getLicenseTypeList)

  // What the region row shows. The form itself keeps only the ids, one field for each level.
  const region = reactive<Omit<RegionChoice, 'names'>>({ ids: [], text: '' })
  function chooseRegion({ ids, text }: RegionChoice) {
    Object.assign(region, { ids, text })
    // The defaults clear the levels that the new choice lacks. After a choice of four ids, one of
    // two leaves area and town empty instead of keeping those of the former region.
    const [licenseAddrProvince = '', licenseAddrCity = '', licenseAddrArea = '', licenseAddrTown = ''] = ids
    Object.assign(form, { licenseAddrProvince, licenseAddrCity, licenseAddrArea, licenseAddrTown })
  }

  const hint = 'store.joinTips'
  const sections = computed((): Record<string, Row[]> => ({
    店铺信息: asked(
      input('name', 'store.dpmc', 'store.qsrdpmc'),
      photo('logo', 'store.店铺头像', 'store.请上传店铺头像', { hint }),
      isPhysical && photo('realScenePhoto', 'store.dpmtz', 'store.qscdpmtz', { hint, max: 9, count: 3, example: 'front' }),
      isPhysical && hoursRow(form),
    ),
    营业执照信息: [
      {
        kind: 'select',
        label: 'store.zzlx',
        placeholder: 'store.qxzzzlx',
        model: field('licenseType'),
        options: recordsOf(licenseTypes.record.value).map(({ id, name }) => ({ id: String(id), name })),
        problem: loadProblem(licenseTypes),
      },
      { kind: 'photos', label: 'store.yyzz', hint, model: license, max: 1, example: 'license' },
      input('creditCode', '统一社会信用代码', '请输入统一社会信用代码'),
      { kind: 'region', label: labels.region, placeholder: 'user.所在地区', ...region, choose: chooseRegion },
      { kind: 'link', label: labels.street, placeholder: '请输入', text: form.licenseAddrDetail, open: () => pickPlace(form, field('licenseAddrDetail')) },
    ],
    法人信息: [
      { kind: 'idCard', label: 'store.frsfzzp', hint, front, back, advises: true },
      input('legalPrincipalName', 'store.frxm', 'store.qsrfrxm'),
      input('legalPrincipalIdcard', 'store.frsfzhm', 'store.qsrfrsfzhm', { keyboard: 'idcard' }),
    ],
    店主信息: [
      input('shopkeeperName', 'store.fzrxm', 'store.qsrdzxm'),
      input('shopkeeperTelephone', 'store.fzrdh', 'store.qsrdzdh', {
        keyboard: 'tel',
        onBlur: checkPhone,
        problem: { text: phoneError.value, action: '重新检查', retry: checkPhone },
      }),
    ],
    拓展员信息: [
      { kind: 'select', label: '推广折扣', model: toRef(form, 'orderServiceFeePercent'), options: promotionDiscounts },
      { kind: 'select', label: '赠予折扣', placeholder: '请选择赠予积分激励储备折扣比例', model: toRef(form, 'letRatio'), options: giftDiscounts },
      input('businessPhone', '商务手机号', '请输入商务手机号', { keyboard: 'tel' }),
    ],
  }))

  async function checks() {
    // An empty number isn't sent to be checked; its own entry in the list reports it. Otherwise
    // the wait comes first, because `phoneVerified` is still false while a request is under way
    // and a good number would be refused.
    if (form.shopkeeperTelephone)
      await phoneChecked()
    return classicChecks(form, { isPhysical, consent: consent.value, phoneVerified: phoneVerified.value })
  }

  return { form, sections, consent, checks }
}
