/** An action that ignores a second tap within a second. */
export function tapThrottled<Values extends unknown[]>(action: (...values: Values) => unknown) {
  let freeAt = 0
  return (...values: Values) => {
    if (Date.now() < freeAt)
      return
    freeAt = Date.now() + 1000
    action(...values)
  }
}
