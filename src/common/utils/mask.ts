/** Somebody else's account as it may be shown: "139****2210". One too short to hide anything shows only its first character. */
export function maskText(text: string | number | null | undefined, { start = 3, end = 4, shieldCode = '****' } = {}) {
  const whole = String(text ?? '')
  if (whole.length <= start + end)
    return whole && Array.from(whole)[0] + shieldCode
  return whole.slice(0, start) + shieldCode + whole.slice(whole.length - end)
}
