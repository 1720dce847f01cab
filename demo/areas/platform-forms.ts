/*
 * Offers two forms, prices the answers to them and keeps what was handed in, separately for each
 * world. Preview and submission share `priced`, so the total is worked out here both times and not
 * taken from the request. Answers that cost nothing are recorded at once. Those with a total go
 * through a payment first, and its `onPaid` records them.
 */
import type { FormOrder } from '../../src/common/api/layout-forms'
import type { Answer, Form } from '../catalogue/forms'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { buildForm, checkAnswers, extrasOf } from '../catalogue/forms'
import { dateTime } from '../catalogue/time'
import { toForm, toPage } from '../decoration/links'
import { payResult } from '../payments'
import { startPayment } from '../payments/pay'
import { paged, Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

const application = buildForm('1', '入驻申请', [
  { type: 'text', title: '联系人', placeholder: '怎么称呼您', hasRequired: 0 },
  { type: 'text', title: '联系电话', placeholder: '招商经理会在 3 个工作日内联系您', hasRequired: 0 },
  { type: 'dropDown', title: '主营类目', choices: { 生鲜果蔬: 0, 休闲食品: 0, 家居日用: 0, 生活服务: 0 } },
  { type: 'longText', title: '品牌介绍', placeholder: '货源、产能、已有的销售渠道' },
  { type: 'files', title: '门店或产品照片', placeholder: '最多 3 张', maxCount: 3 },
])

/**
 * The number beside a choice is what it adds to the price: 手冲咖啡 with both extras comes to 68 + 25
 * + 39.9 = 132.9. `pastAnswers` refers to these fields and choices by ids that follow their
 * position, such as 232 for the second choice of the third field, so reordering them means
 * changing those answers too.
 */
const workshop = buildForm('2', '周末手作课报名', [
  { type: 'text', title: '学员姓名', placeholder: '签到时核对', hasRequired: 0 },
  { type: 'one', title: '课程', hasRequired: 0, choices: { 手冲咖啡: 68, 法式可颂: 128, 节气花艺: 98 } },
  { type: 'dropDown', title: '场次', choices: { '周六 10:00': 0, '周六 14:30': 0, '周日 14:30': 0 } },
  { type: 'several', title: '加购', choices: { 帆布围裙: 25, 材料包: 39.9 } },
  { type: 'longText', title: '备注', placeholder: '过敏食材、同行人等' },
])

function formAsked(id: unknown) {
  const form = [application, workshop].find(form => form.id === String(id))
  if (!form)
    throw new Refusal('表单不存在或已停用')
  return form
}

/**
 * The answers are checked before they are priced, so a refusal leaves nothing behind. An absent
 * list counts as no answers and is still checked.
 */
function priced(form: Form, list: Answer[] = []) {
  checkAnswers(form, list)
  return { formId: form.id, form, subFormDto: { formId: form.id, subType: 1, list, totalPrice: extrasOf(form, list) } }
}

/**
 * The order number is the digits of the time followed by the id: 2024-05-01 09:30:00 and 3101 give
 * 202405010930003101. `formJson` stores the form together with its answers and total, so the order
 * can be shown from this text alone.
 */
function formOrder(id: number, filled: ReturnType<typeof priced>, time: number) {
  const createTime = dateTime(time)
  return {
    id,
    formTitle: filled.form.title,
    orderId: `${createTime.replace(/\D/g, '')}${id}`,
    createTime,
    payMoney: filled.subFormDto.totalPrice,
    formJson: JSON.stringify(filled),
  } satisfies FormOrder
}

/**
 * The shape depends on the type of the field. Text has only `vle`; a single choice adds the id and
 * its label; a drop-down packs id and label into a JSON array; several choices are joined by
 * commas, ids and labels in the same order.
 */
const pastAnswers: Answer[] = [
  { formOptionsId: '21', vle: '林小满' },
  { formOptionsId: '22', formOptionsInfoId: '221', formOptionsInfoIdText: '手冲咖啡', vle: '221' },
  { formOptionsId: '23', formOptionsInfoId: '["232","周六 14:30"]', vle: '232' },
  { formOptionsId: '24', formOptionsInfoId: '241,242', formOptionsInfoIdText: '帆布围裙,材料包', vle: '241,242' },
]

/** The newest first. A form that costs money is there once it has been paid. */
const formOrdersOf = defineState(world => isNewcomer(world) ? [] : [formOrder(3101, priced(workshop, pastAnswers), Date.now() - 17 * 86_400_000)])

/** The platform's own forms, free or paid. */
export const routes: Routes = {
  'GET customer/api/sysform/get': ({ data }) => ({ data: formAsked(data.formId) }),
  'POST customer/api/sysform/browse': ({ data }) => ({ data: priced(formAsked(data.formId), data.list) }),
  'POST customer/api/sysform/sub': (request) => {
    const filled = priced(formAsked(request.data.formId), request.data.list)
    const orders = formOrdersOf(request.world)
    // Runs at the moment of recording, which for a paid form is after the payment. The length is
    // read only then, so ids follow the order of recording: a world that starts with order 3101
    // goes on with 3102. This stays unique because orders are never removed here. Putting new ones
    // in front keeps the newest first.
    const handIn = () => orders.unshift(formOrder(3101 + orders.length, filled, Date.now()))
    // A total of 0 skips the payment. Otherwise the order is not in the list until `onPaid` has
    // run, so a payment that is given up leaves no trace there.
    if (filled.subFormDto.totalPrice)
      return startPayment(request, { money: filled.subFormDto.totalPrice, title: filled.form.title, kind: 'form', onPaid: handIn })
    handIn()
    return {}
  },
  'GET order/api/form/pay/result/:paycode': payResult('form'),

  'GET customer/api/sysform/order/list': ({ world, data }) => ({ data: paged(formOrdersOf(world).map(order => ({ ...order, formJson: undefined })), data) }),
  'GET customer/api/sysform/order/get': ({ world, data }) => {
    // Returns the order with its `formJson`, which the list blanks out.
    const order = formOrdersOf(world).find(({ id }) => id === Number(data.id))
    if (!order)
      throw new Refusal('订单不存在')
    return { data: order }
  },
}

export const services: Service[] = [
  { group: 'local', text: '手作课报名', icon: 'palette-line', link: toForm(workshop.id) },
  { group: 'shopping', text: '表单订单', icon: 'file-check-line', link: toPage('/pages/order/form/index') },
]
