/** With what an account can be opened, by the names in the shop's setting. */
export function registerWays(names: string[]): ('phone' | 'email')[] {
  if (names.length === 2)
    return ['phone', 'email']
  return names.includes('phone') ? ['phone'] : ['email']
}
