/** Lets the first call of a burst through at once, and its last one when `pauseMs` has passed. */
export function throttle<Value>(act: (value: Value) => void, pauseMs: number) {
  let waiting: [Value] | undefined
  let isResting = false

  function run(value: Value) {
    act(value)
    isResting = true
    setTimeout(() => {
      isResting = false
      const next = waiting
      waiting = undefined
      if (next)
        run(next[0])
    }, pauseMs)
  }
  return (value: Value) => {
    if (isResting)
      waiting = [value]
    else
      run(value)
  }
}
