import { getCurrentInstance, onBeforeUnmount, onMounted } from 'vue'

interface Options { thresholds?: number[], /** Reaches this far above and below the screen, in pixels. */ margin?: number }

/** Tells how an element of the calling component stands to the screen, whenever that changes. */
export function useIntersection(selector: string, tell: (result: UniApp.ObserveResult) => void, { margin = 0, ...option }: Options = {}) {
  const observer = uni.createIntersectionObserver(getCurrentInstance()!.proxy, option)
  onMounted(() => observer.relativeToViewport({ top: margin, bottom: margin }).observe(selector, tell))
  onBeforeUnmount(() => observer.disconnect()) // a phone does not find it later
}
