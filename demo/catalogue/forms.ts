import type { World } from '../world'
import { Refusal } from '../routes'
import { defineState } from '../world'
import { roundMoney } from './money'
import { skuById } from './products'

/** Kinds of fields. Of a drop-down one entry is chosen, of `several` as many as one likes. */
const fieldTypes = { text: 1, longText: 2, one: 3, several: 4, dropDown: 5, files: 6 } as const

interface Field {
  id: string
  type: number
  title: string
  placeholder?: string
  /** 0 must be filled in. */
  hasRequired: 0 | 1
  vleid: string
  /** Costs this much when it is filled in. */
  price?: number
  choices?: { id: string, title: string, price: number }[]
  /** Most files. */
  maxCount?: number
}

export interface Form { id: string, title: string, formOptions: Field[] }

type Draft = Omit<Partial<Field>, 'choices' | 'type'> & { type: keyof typeof fieldTypes, title: string, choices?: Record<string, number> }

export function buildForm(id: string, title: string, fields: Draft[]): Form {
  return {
    id,
    title,
    formOptions: fields.map(({ type, choices, hasRequired = 1, ...field }, i) => ({
      ...field,
      id: `${id}${i + 1}`,
      type: fieldTypes[type],
      hasRequired,
      vleid: '',
      choices: choices && Object.entries(choices).map(([title, price], j) => ({ id: `${id}${i + 1}${j + 1}`, title, price })),
    })),
  }
}

/** Forms by the name that a listing gives. */
export const forms: Record<string, Form> = {
  engraving: buildForm('71', '刻字信息', [
    { type: 'text', title: '刻字内容', placeholder: '最多 8 个字', hasRequired: 0 },
    { type: 'one', title: '字体', hasRequired: 0, choices: { 楷体: 0, 手写体: 0, 圆体: 0 } },
    { type: 'several', title: '附加服务', choices: { 礼盒包装: 8, 杯套: 12.5, 手提袋: 3 } },
  ]),
  giftCard: buildForm('72', '贺卡内容', [
    { type: 'text', title: '收卡人', placeholder: '怎么称呼对方' },
    { type: 'longText', title: '祝福语', placeholder: '我们会手写在卡片上' },
    { type: 'dropDown', title: '卡片款式', choices: { 素白: 0, 烫金花草: 5, 立体蛋糕: 9.9 } },
  ]),
  keyboard: buildForm('73', '键帽定制', [
    { type: 'text', title: '空格键文字', placeholder: '最多 12 个字符', price: 15 },
    { type: 'longText', title: '给制作师傅的话', placeholder: '颜色、位置等要求' },
    { type: 'one', title: '刻字位置', hasRequired: 0, choices: { 顶面: 0, 前侧面: 10 } },
    { type: 'several', title: '加配键帽', choices: { 方向键一组: 19, 回车键: 9, 退出键: 9 } },
    { type: 'dropDown', title: '刻字颜色', hasRequired: 0, choices: { 同色浅刻: 0, 白色: 0, 珊瑚橙: 0 } },
    { type: 'files', title: '图案文件', placeholder: '清晰的图片，最多 3 张', maxCount: 3 },
  ]),
  petTag: buildForm('74', '名牌刻字', [
    { type: 'text', title: '宠物名字', hasRequired: 0 },
    { type: 'text', title: '联系电话', hasRequired: 0 },
    { type: 'one', title: '挂环颜色', choices: { 银色: 0, 玫瑰金: 3 } },
  ]),
}

export interface Answer { formOptionsId: string, formOptionsInfoId?: string, formOptionsInfoIdText?: string, vle?: string }

/** What the answers add to the price of one piece. */
export function extrasOf({ formOptions }: Form, answers: Answer[]) {
  const extras = answers.map(({ formOptionsId, formOptionsInfoId, vle }) => {
    const field = formOptions.find(({ id }) => id === String(formOptionsId))
    const chosen = String(formOptionsInfoId ?? '').split(/\D+/)
    const choices = field?.choices?.filter(({ id }) => chosen.includes(id)) ?? []
    return choices.reduce((sum, { price }) => sum + price, vle && field?.price ? field.price : 0)
  })
  return roundMoney(extras.reduce((sum, price) => sum + price, 0))
}

export function checkAnswers(form: Form, answers: Answer[]) {
  const missing = form.formOptions.find(({ id, hasRequired }) => {
    const answer = answers.find(({ formOptionsId }) => String(formOptionsId) === id)
    return hasRequired === 0 && !answer?.vle && !answer?.formOptionsInfoId
  })
  if (missing)
    throw new Refusal(`请填写${missing.title}`)
}

export interface Submission { proId: string, skuId: string, subType: number, formId: string, proPrice?: number, proSize?: number, list: Answer[] }

/** Filled forms by SKU, as the JSON text that cart and order lines carry. */
export const filledFormsOf = defineState(() => new Map<string, string>())

/** The filled form of some pieces: its total is what the answers add to their price. */
export function filledForm(world: World, skuId: string, count: number) {
  const text = filledFormsOf(world).get(skuId)
  if (!text)
    return
  const { form, subFormDto, ...rest } = JSON.parse(text)
  const extra = roundMoney(extrasOf(form, subFormDto.list) * count)
  return { extra, formJson: JSON.stringify({ ...rest, form, subFormDto: { ...subFormDto, totalPrice: extra } }) }
}

/** Keeps the answers for the next cart or order line of this SKU. Their total is what they add to its price. */
export function submitForm(world: World, submission: Submission) {
  const form = Object.values(forms).find(({ id }) => id === String(submission.formId))
  const sku = skuById(submission.skuId)
  if (!form || !sku)
    throw new Refusal('请选择商品规格')
  checkAnswers(form, submission.list)

  const totalPrice = roundMoney(extrasOf(form, submission.list) * Math.max(1, Number(submission.proSize) || 0))
  const formJson = { formId: form.id, form, subFormDto: { ...submission, totalPrice } }
  filledFormsOf(world).set(sku.id, JSON.stringify(formJson))
  return formJson
}
