/**
 * The runtime listens to `navigator.connection`, which on many computers stays silent when the network comes back.
 * The window always tells.
 */
export function reportNetworkReturn() {
  const { connection } = navigator as Navigator & { connection?: EventTarget }
  window.addEventListener('online', () => connection?.dispatchEvent(new Event('change')))
}
