import type { Ref } from 'vue'
import { computed } from 'vue'
import { formatDate } from '@/common/utils/date'
import { $fullLink } from '@/common/utils/tools'

/** "20160308" → "2016-03-08". Nothing for whatever is no day of the calendar, such as "长期". */
export function recognisedDate(digits?: string | number | null) {
  const [, year, month, day] = /^(\d{4})(\d\d)(\d\d)$/.exec(String(digits)) ?? []
  const date = `${year}-${month}-${day}`
  return year && formatDate(date, 'yyyy-mm-dd') === date ? date : undefined
}

/** Overwrites the fields that were read, and leaves the others as they were typed. */
export function fillIn<Form extends object>(form: Form, read: Partial<Form>) {
  Object.assign(form, Object.fromEntries(Object.entries(read).filter(([, value]) => value)))
}

/**
 * The model for an uploader whose photo is read: each new photo that is written through it is recognised, and the result
 * counts only while that photo is still the field's. After a failure the user types the values.
 */
export function recognised<Result>(photo: Ref<string>, read: (imgFile: string) => Promise<{ data?: Result | null }>, take: (result: Result) => void) {
  return computed({
    get: () => photo.value,
    set(next) {
      const isNew = next && next !== photo.value
      photo.value = next
      if (isNew)
        read($fullLink(next)).then(({ data }) => data && photo.value === next && take(data), () => {})
    },
  })
}
