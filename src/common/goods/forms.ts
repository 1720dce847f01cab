import type { FormAnswer, FormDefinition, FormField } from '@/common/api/forms'
import { isCode } from '@/common/utils/code'
import { decimal } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'
import { listFrom } from './prices'

export const fieldTypes = { text: 1, longText: 2, one: 3, several: 4, dropDown: 5, files: 6 } as const

/** A file by its path on the file host. */
export interface FormFile { url: string }

/** What a form's field holds while it is filled in: one for each field, in their order. */
export interface FormFieldValue {
  formOptionsId: string
  /** Ids of the choices. */
  formOptionsInfoId: string | string[]
  /** Their titles. */
  formOptionsInfoIdText: string
  /** The text of a text field. */
  vle: string
  fileList?: FormFile[]
  vleid?: string
}

export const hasChoices = ({ type }: FormField) => isCode(type, fieldTypes.one, fieldTypes.several, fieldTypes.dropDown)

export function chosenIds({ formOptionsInfoId: ids }: Pick<FormFieldValue, 'formOptionsInfoId'>) {
  return Array.isArray(ids) ? ids.map(String) : String(ids ?? '').split(',').filter(Boolean)
}

/** A choice that an older answer holds together with its text: `["3,5","red,blue"]`. */
function choiceOf({ formOptionsInfoId, formOptionsInfoIdText }: Partial<FormAnswer>) {
  const [id, text] = String(formOptionsInfoId).startsWith('[') ? listFrom<string>(formOptionsInfoId) : [formOptionsInfoId, formOptionsInfoIdText]
  return { id: String(id ?? ''), text: String(text ?? formOptionsInfoIdText ?? '') }
}

/** The values to start with: those of earlier answers, or empty ones. */
export function fieldValues(form: FormDefinition | undefined, answers?: FormAnswer[]): FormFieldValue[] {
  return (form?.formOptions ?? []).map((field) => {
    const answer = recordsOf(answers).find(({ formOptionsId }) => String(formOptionsId) === String(field.id))
    const { id, text } = choiceOf(answer ?? {})
    const isList = isCode(field.type, fieldTypes.several) || (isCode(field.type, fieldTypes.dropDown) && !id)
    // The server stores a choice as the value, too. Kept, it would outlive the next choice
    const vle = hasChoices(field) ? '' : answer?.vle ?? ''
    return {
      formOptionsId: field.id,
      formOptionsInfoId: isList ? id.split(',').filter(Boolean) : id,
      formOptionsInfoIdText: text,
      vle,
      ...isCode(field.type, fieldTypes.files) && { fileList: listFrom<FormFile>(vle), vle: '' },
      vleid: field.vleid,
    }
  })
}

export function answersFrom(values: FormFieldValue[]): FormAnswer[] {
  return values.map(({ formOptionsId, formOptionsInfoId, formOptionsInfoIdText, fileList, vle }) => {
    const ids = Array.isArray(formOptionsInfoId) ? formOptionsInfoId.join(',') : formOptionsInfoId ?? ''
    return { formOptionsId, formOptionsInfoId: ids, formOptionsInfoIdText, vle: fileList?.length ? JSON.stringify(fileList) : vle || ids }
  })
}

export const isFilled = (value?: FormFieldValue) => !!value && !!(value.vle.trim() || value.fileList?.length || chosenIds(value).length)

/** Note that 0 means "required". */
export const isRequired = ({ hasRequired }: FormField) => String(hasRequired) === '0'

/** Fields that still have to be filled in. */
export function missingFields(form: FormDefinition, values: FormFieldValue[]) {
  return form.formOptions.filter((field, i) => isRequired(field) && !isFilled(values[i]))
}

/** What the answers cost, for all pieces together. */
export function formTotal(form: FormDefinition, values: FormFieldValue[], pieces?: number) {
  const extras = form.formOptions.reduce((sum, field, i) => {
    const chosen = chosenIds(values[i] ?? { formOptionsInfoId: '' })
    const choices = field.choices?.filter(({ id }) => chosen.includes(String(id))) ?? []
    return choices.reduce((sum, { price }) => sum.plus(decimal(price)), sum.plus(isFilled(values[i]) ? decimal(field.price) : 0))
  }, decimal(0))
  return extras.times(Math.max(1, Number(pieces) || 0)).toNumber()
}
