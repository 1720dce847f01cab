import { settings } from '@/common/settings'
import { userItem } from '@/common/storage'
import { parseJson } from '@/common/utils/json'
import { recordsOf } from '@/common/utils/records'

/** What the server has prepared for the card gateway's hosted page. */
export interface GatewayForm {
  /** Where the form is posted. */
  action: string
  /** Hidden fields of the form. */
  form: Record<string, unknown>
  country: { value: string, name: string }[]
}

/** The billing page's input. */
export const gatewayForm = userItem<GatewayForm>('cybersource')

/** A billing address is sent encrypted, unless it goes to the stand-in of a demo build. */
function mayPostTo(action: string) {
  const path = /^http:\/\/[^/?#]+([^?#]*)/.exec(action)?.[1]
  return /^https:\/\/[^/\s]/i.test(action) || (!!settings.payStandIn && path === settings.payStandIn)
}

/** Nothing when there is no form, or none that may be posted. */
export function readGatewayForm(payload: unknown): GatewayForm | undefined {
  const { action, form, country } = parseJson<Partial<GatewayForm>>(payload) ?? {}
  if (typeof action === 'string' && mayPostTo(action))
    return { action, form: parseJson(form) ?? {}, country: recordsOf(country) }
}
