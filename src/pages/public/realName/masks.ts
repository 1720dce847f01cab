/** "林*满", "林*". */
export function maskName(name?: string | null) {
  const letters = Array.from(name ?? '')
  return letters.length ? `${letters[0]}*${letters.length > 2 ? letters[letters.length - 1] : ''}` : ''
}

/** Both ends of the number of any document; of a short one, only its first and last character. */
export function maskIdNumber(number?: string | null) {
  const text = String(number ?? '')
  const kept = text.length > 8 ? 4 : text.length > 2 ? 1 : 0
  return text && `${text.slice(0, kept)}******${text.slice(text.length - kept)}`
}
