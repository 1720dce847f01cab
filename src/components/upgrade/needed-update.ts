/** What leads from one version to another: a package for the last digit, the whole app for more. */
export function neededUpdate(installed: string, published: string): 'none' | 'package' | 'app' {
  const own = installed.split('.')
  const its = published.split('.')
  const step = [0, 1, 2].map(place => Number(its[place] ?? 0) - Number(own[place] ?? 0))
  const place = step.findIndex(Boolean)
  if (installed === published || place < 0 || step[place] < 0)
    return 'none'
  return place === 2 ? 'package' : 'app'
}
