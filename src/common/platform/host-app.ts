/** Tells the application that this app may run in. */
export function sendToHost(event: string, record: Record<string, unknown>) {
  // #ifdef APP-PLUS
  (uni as any).sendNativeEvent?.(event, record, () => {}) // missing from the types
  // #endif
}
