/** A browser does not say whether an app took over: the page is still in front when none did. */
export function openApp(address: string, sayMissing: () => void) {
  location.href = address
  setTimeout(() => document.hidden || sayMissing(), 1500)
}
