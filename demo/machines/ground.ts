import type { Handler } from '../routes'
import { hoursFromNow } from '../catalogue/time'
import { modes } from '../payments/modes'
import { guest } from '../routes'

/** At the same time of day as the account records of that day. */
export const daysAgo = (days: number) => hoursFromNow(-24 * (days + days % 7 / 37))

/** The ways to pay at a machine, with those of one zone. These lists name the channel twice. */
export function modeList(zone?: string): Handler {
  return guest(({ data }) => ({
    data: modes
      .filter(mode => (!mode.zone || mode.zone === zone) && String(data.payType).split(',').includes(mode.type))
      .map(mode => ({ ...mode, payType: mode.type })),
  }))
}
