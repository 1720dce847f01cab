import type { Fault } from '../demo/faults'
import { modes } from '../demo/payments/modes'

/** No list of modes asks for the card gateway: this is a server that offers it all the same. */
export const gatewayModes: Fault = { path: 'pay/modes', answer: { code: 200, data: modes.filter(({ type }) => type === 'CYBERSOURCE') } }
