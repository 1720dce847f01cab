import { wait } from '@/common/utils/wait'

interface Scheduler { postTask: (task: () => void, options: { delay: number, priority: string }) => Promise<void> }

/** A timer that a busy browser serves before its other waiting work, where it knows how. */
export function urgentWait(delayMs: number) {
  const { scheduler } = window as { scheduler?: Scheduler }
  return scheduler?.postTask(() => {}, { delay: Math.max(0, delayMs), priority: 'user-blocking' }) ?? wait(delayMs)
}
