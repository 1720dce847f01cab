import type { Ref } from 'vue'
import type { RegionId } from '@/common/api/address'
import type { Check } from '@/common/utils/checks'
import type { MapPlace } from '@/common/utils/map'
import { toRef } from 'vue'
import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'

interface Option { name: string, id: string | number }

export interface RegionChoice { ids: RegionId[], names: string[], text: string }

export interface MccChoice { code: string, name: string, pid: number }

/** How a row is filled in. */
type Control
  = | { kind: 'input', model: Ref<string>, keyboard?: 'number' | 'tel' | 'idcard', onBlur?: () => void }
    | { kind: 'select', model: Ref<string | number>, options: Option[] }
  /** Chosen on another page. */
    | { kind: 'link', text: string, open: () => void }
  /** The shop's own regions, or those of `joinGlobalAddress` with that type. */
    | { kind: 'region', type?: 1 | 2, ids: RegionId[], text: string, choose: (region: RegionChoice) => void }
    | { kind: 'mcc', chosen: MccChoice, choose: (category: MccChoice) => void }
  /** Without `to` it never ends. */
    | { kind: 'span', unit: 'time' | 'date', from: Ref<string>, to?: Ref<string> }
  /** The model holds paths or links, joined by commas. */
    | { kind: 'photos', model: Ref<string>, max?: number, count?: number, example?: 'front' | 'license' }
    | { kind: 'idCard', front: Ref<string>, back: Ref<string>, advises?: boolean }

/** One row of an application, as `<JoinRows>` draws it. Texts are keys or fixed texts. */
export type Row = Control & {
  label: string
  placeholder?: string
  hint?: string
  /** What went wrong at the server, if there is a text, and the link that asks it again. */
  problem?: { text: string, action: string, retry: () => void }
  checks?: Check[]
  /** Not drawn, but checked all the same. */
  hidden?: boolean
}

/** The rows that are asked, out of a list in which a condition may stand for one. */
export const asked = (...rows: (Row | false)[]) => rows.filter(row => row !== false)

/** The selector of a row, by its label. `within` is that of the step around it. */
export const fieldOf = (label: string, within = '') => `${within} [data-row="${$t(label)}"]`

export function checksOf(rows: Row[], within?: string) {
  return rows.flatMap(({ checks = [], label, hidden }) =>
    checks.map(([holds, problem]): Check => [holds, problem, hidden ? undefined : fieldOf(label, within)]))
}

type Extra<Kind> = Partial<Extract<Row, { kind: Kind }>>

/** Rows for the text fields of a form. Each is required: its tip stands in the empty field, and is told when it stays empty. */
export function rowsFor<Form extends object>(form: Form) {
  type Name = { [Key in keyof Form]: Form[Key] extends string ? Key : never }[keyof Form]
  const field = (name: Name) => toRef(form, name) as Ref<string>
  const required = (name: Name, label: string, tip: string) => ({ label, placeholder: tip, checks: [[form[name], tip]] as Check[] })

  return {
    field,
    required,
    input: (name: Name, label: string, tip: string, extra?: Extra<'input'>): Row =>
      ({ kind: 'input', model: field(name), ...required(name, label, tip), ...extra }),
    photo: (name: Name, label: string, tip: string, extra?: Extra<'photos'>): Row =>
      ({ kind: 'photos', model: field(name), max: 1, ...required(name, label, tip), ...extra }),
  }
}

export function hoursRow(form: { beginTime: string, endingTime: string }): Row {
  return { kind: 'span', label: 'store.yysj', unit: 'time', from: toRef(form, 'beginTime'), to: toRef(form, 'endingTime') }
}

/** Has a place picked on the map: its position goes into the form, its words into `address`. */
export function pickPlace(form: { locationLatitude: number | '', locationLongitude: number | '' }, address: Ref<string>) {
  $goTo('/pages/store/map', {}, {
    updateSelectAddr(place?: MapPlace) {
      if (!place)
        return
      address.value = place.vicinity
      form.locationLatitude = place.location.lat
      form.locationLongitude = place.location.lng
    },
  })
}

/** From when to when a document is valid; without `to` it is a long-term one. */
export function validityRow(from: Ref<string>, to?: Ref<string>): Row {
  const checks: Check[] = [[from.value, 'store.newJoinFormTips10'], [!to || to.value, 'store.newJoinFormTips11']]
  return { kind: 'span', label: 'store.newJoinFormLabel7', unit: 'date', from, to, checks }
}

/** For a row whose options are loaded: without them the application could not go on. */
export const loadProblem = ({ failure, load }: { failure: Ref<string>, load: () => void }) => ({ text: failure.value, action: 'app.retry', retry: load })
