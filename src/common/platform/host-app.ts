/** Tells the application that this app may run in. It may never reply. */
export function sendToHost(event: string, record: Record<string, unknown>, onReply: (reply: unknown) => void = () => {}) {
  // #ifdef APP-PLUS
  (uni as any).sendNativeEvent?.(event, record, onReply) // missing from the types
  // #endif
}
