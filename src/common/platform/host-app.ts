/** Sends an event to the host app that this app may be embedded in. It may never reply. */
export function sendToHost(event: string, record: Record<string, unknown>, onReply: (reply: unknown) => void = () => {}) {
  // #ifdef APP-PLUS
  (uni as any).sendNativeEvent?.(event, record, onReply) // missing from the types
  // #endif
}
