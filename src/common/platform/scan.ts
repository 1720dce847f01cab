/** The text of a scanned code; nothing when the user gave up. A browser lets them type it. */
export function scanCode(): Promise<string | undefined> {
  // #ifdef APP-PLUS
  return new Promise(resolve => uni.scanCode({ success: scan => resolve(scan.result), fail: () => resolve(undefined) }))
  // #endif
  // #ifndef APP-PLUS
  return new Promise(resolve => uni.showModal({
    title: 'QR',
    editable: true,
    success: answer => resolve(answer.confirm ? answer.content : undefined),
  }))
  // #endif
}
