import { skipToast } from '@/common/request/interceptors'
import { isLost } from '@/common/request/types'

/** A network that has just come back may be gone again. */
const settlingMs = 1000

/** Runs once the network has come back. Gives what ends the wait. */
export function onceOnline(run: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined

  function stop() {
    clearTimeout(timer)
    uni.offNetworkStatusChange(listen)
  }

  function listen({ isConnected }: { isConnected: boolean }) {
    clearTimeout(timer)
    if (isConnected) {
      timer = setTimeout(() => {
        stop()
        run()
      }, settlingMs)
    }
  }

  uni.onNetworkStatusChange(listen)
  return stop
}

/**
 * A load for what the app holds, whatever page is open: after a lost response it runs again as soon as the network is back.
 * Pages have `useLoad` and `useRetryOnReturn`.
 */
export function askAgainOnline<Result>(load: () => Promise<Result>) {
  let stopWaiting = () => {}

  return async function run(): Promise<Result> {
    stopWaiting()
    try {
      return await load()
    }
    catch (reason) {
      stopWaiting()
      if (isLost(reason))
        stopWaiting = onceOnline(() => void run().catch(skipToast))
      throw reason
    }
  }
}
