import type { Code } from '@/common/utils/code'
import { apiClient, jsonHeader } from '@/common/request'
import { parseJson } from '@/common/utils/json'
import { recordsOf } from '@/common/utils/records'

/** A field of a form. */
export interface FormField {
  id: string
  /** 1 text, 2 long text, 3 one choice, 4 several choices, 5 a drop-down, 6 files. */
  type: Code
  title: string
  placeholder?: string
  /** 0 must be filled in. */
  hasRequired?: Code
  vleid?: string
  /** Costs this much once it is filled in. */
  price?: number
  choices?: { id: string, title: string, price: number }[]
  /** Most files. */
  maxCount?: number
}

export interface FormDefinition { id: string, title: string, formOptions: FormField[] }

/** One answer: a text, or the ids of the choices joined with commas. */
export interface FormAnswer { formOptionsId: string, formOptionsInfoId?: string, formOptionsInfoIdText?: string, vle?: string }

interface FormSubmission {
  formId: string
  proId?: string | number
  skuId?: string | number
  subType?: number
  proPrice?: number
  proSize?: number
  list: FormAnswer[]
}

/** A form with its answers, as the `formJson` text of cart and order lines holds it. */
export interface GoodsFormJson { formId: string, form: FormDefinition, subFormDto: FormSubmission & { totalPrice: number } }

const withoutGaps = (form: FormDefinition): FormDefinition => ({
  ...form,
  formOptions: recordsOf(form.formOptions).map(field => ({ ...field, choices: recordsOf(field.choices) })),
})

/** Reads the `formJson` of a line; nothing when it holds no form. */
export function readGoodsForm(formJson?: string): GoodsFormJson | undefined {
  const stored = parseJson<GoodsFormJson>(formJson)
  return stored?.form && { ...stored, form: withoutGaps(stored.form), subFormDto: { ...stored.subFormDto, list: recordsOf(stored.subFormDto?.list) } }
}

/** The form that the buyer of a goods fills in; most goods have none. */
export async function getGoodsForm(query: { proId: string | number }) {
  const answer = await apiClient.get<FormDefinition | undefined>('customer/api/form/get', { data: query, custom: { auth: false, showMsg: false } })
  return { ...answer, data: answer.data && withoutGaps(answer.data) }
}

/** Stores the answers for the goods' next cart or order line. The total is what they add to its price. */
export function submitGoodsForm(data: FormSubmission) {
  return apiClient.post<GoodsFormJson>('customer/api/form/sub', { data, header: jsonHeader, custom: { isLoading: true, parseJson: true } })
}
