/** Hands something back to the page that opened the one on screen: `$goTo(path, query, { <name>: value => … })`. */
export function answerOpener(name: string, value: unknown) {
  const [page] = getCurrentPages().slice(-1) as { getOpenerEventChannel?: () => { emit: (name: string, value: unknown) => void } }[]
  page?.getOpenerEventChannel?.().emit(name, value)
}
