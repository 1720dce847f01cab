/** What the client tells the app. It goes over the runtime's bus, because a native view has a client of its own. */
interface RequestEvents {
  loginMissing: [goLogin: boolean]
  loginExpired: []
  shopUnavailable: [code: number]
  message: [text: string]
}

export function report<Name extends keyof RequestEvents>(name: Name, ...values: RequestEvents[Name]) {
  uni.$emit(`request:${name}`, values[0])
}

export function onReport<Name extends keyof RequestEvents>(name: Name, listener: (...values: RequestEvents[Name]) => void) {
  uni.$on(`request:${name}`, listener as (value: unknown) => void)
}
