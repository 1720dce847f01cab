/*
 * Follows the answers to an order form from empty fields through stored answers to what is sent
 * and what it costs. fieldValues() brings each stored notation into one shape for editing, and
 * missingFields(), answersFrom() and formTotal() work on that shape. The form defined here is
 * shared by the tests and has one field of each type they need.
 */
import type { FormDefinition } from '@/common/api/forms'
import { expect, it } from 'vitest'
import { answersFrom, fieldValues, formTotal, missingFields } from '@/common/goods'
import { withCodes } from '@/common/utils/code'

const choices = [{ id: '3', title: '红', price: 0.1 }, { id: '5', title: '蓝', price: 0.2 }]
const form = withCodes<FormDefinition>({
  id: '7',
  title: '刻字',
  formOptions: [
    { id: '1', type: 1, title: '内容', hasRequired: 0, price: 15 },
    { id: '3', type: 3, title: '字体', hasRequired: 0, choices },
    { id: '4', type: 4, title: '服务', hasRequired: 1, choices },
    { id: '5', type: 5, title: '款式', choices },
    { id: '6', type: 6, title: '图案' },
  ],
})

// hasRequired: 0 means that an answer is needed; 1 or no mark means that it is not. Types 4 and 5
// take several choices and start with a list, the others with an empty text.
it('starts empty, and wants only the fields marked with 0', () => {
  const values = fieldValues(form)
  expect(values.map(({ formOptionsInfoId }) => formOptionsInfoId)).toEqual(['', '', [], [], ''])
  expect(values[4].fileList).toEqual([])
  expect(missingFields(form, values).map(({ title }) => title)).toEqual(['内容', '字体'])
  // A blank does not count as an answer to the first field, while the choice of 3 satisfies the
  // second, so one is missing.
  expect(missingFields(form, [{ ...values[0], vle: ' ' }, { ...values[1], formOptionsInfoId: '3' }])).toHaveLength(1)
})

it('gives back what the server keeps, whichever way a choice is written', () => {
  const files = JSON.stringify([{ url: '/a.png' }, { url: '/b.png' }])
  // Several choices may be stored as a JSON list whose first entry holds the ids and the second
  // the titles. Null becomes an empty value of the type the field expects.
  const values = fieldValues(form, [
    { formOptionsId: '1', formOptionsInfoId: '', vle: '小满' },
    { formOptionsId: '3', formOptionsInfoId: '5', formOptionsInfoIdText: '蓝', vle: '5' },
    { formOptionsId: '4', formOptionsInfoId: '["3,5","红,蓝"]', vle: '["3,5"]' },
    { formOptionsId: '5', formOptionsInfoId: null, formOptionsInfoIdText: null, vle: null } as any,
    { formOptionsId: '6', vle: files },
  ])
  expect(values[3]).toMatchObject({ formOptionsInfoId: [], formOptionsInfoIdText: '', vle: '' })
  expect(values[2]).toMatchObject({ formOptionsInfoId: ['3', '5'], formOptionsInfoIdText: '红,蓝', vle: '' })
  expect(values[4].fileList).toHaveLength(2)
  // On the way back several choices become one text, 3,5, written to both vle and
  // formOptionsInfoId. Files return to the JSON they came from.
  expect(answersFrom(values)).toMatchObject([
    { vle: '小满', formOptionsInfoId: '' },
    { vle: '5', formOptionsInfoId: '5' },
    { vle: '3,5', formOptionsInfoId: '3,5', formOptionsInfoIdText: '红,蓝' },
    { vle: '' },
    { vle: files },
  ])

  // The stored value must not speak for a later choice
  values[1].formOptionsInfoId = '3'
  expect(answersFrom(values)[1]).toMatchObject({ formOptionsInfoId: '3', vle: '3' })
})

// The text costs 15 and the two choices 0.1 and 0.2, together 15.3, or 45.9 for three pieces.
// Adding 0.1 and 0.2 as floating-point numbers gives slightly more than 0.3, so the sum needs
// exact handling. An unanswered field costs nothing.
it('adds up what the answers cost, exactly, for every piece', () => {
  const values = fieldValues(form, [{ formOptionsId: '1', vle: '小满' }, { formOptionsId: '4', formOptionsInfoId: '3,5' }])
  expect(formTotal(form, values)).toBe(15.3)
  expect(formTotal(form, values, 3)).toBe(45.9)
  expect(formTotal(form, fieldValues(form), 3)).toBe(0)
})
