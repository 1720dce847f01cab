/** A browser does not say whether an app took over: the page is still in front when none did. */
export function openApp(address: string, sayMissing: () => void) {
  window.top!.location.href = address // in a wide window the app stands in a frame
  setTimeout(() => document.hidden || sayMissing(), 1500)
}
