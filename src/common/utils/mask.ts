/** Somebody else's account as it may be shown: "139****2210". One too short to hide anything keeps only its end. */
export function maskText(text: string | number | null | undefined, { start = 3, end = 4, shieldCode = '****' } = {}) {
  const whole = String(text ?? '')
  return whole && `${whole.slice(0, Math.min(start, Math.max(0, whole.length - end - 1)))}${shieldCode}${end ? whole.slice(-end) : ''}`
}
