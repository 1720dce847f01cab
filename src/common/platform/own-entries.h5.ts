/**
 * A reload ends the run, but the browser keeps a note beside each entry of its history. A link can't write one, so a URL
 * that is noted beside the page on screen was opened by the app itself.
 */
export function keepOverReload(known: Set<string>, url: string) {
  if (history.state?.ownUrl === url)
    known.add(url)
  else if (known.has(url))
    history.replaceState({ ...history.state, ownUrl: url }, '')
}
