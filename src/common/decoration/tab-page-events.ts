export type TabPageEvent = 'onShow' | 'onHide' | 'onUnload' | 'onReachBottom' | 'onPullDownRefresh' | 'onPageScroll'

/** What the body of one tab does when its page reports something. */
export type TabPageHandlers = { key: string } & Partial<Record<TabPageEvent, () => void>>

/**
 * Brings the events of tab pages to their bodies, by tab key. Showing one tab tells all others that they are hidden:
 * the runtime sends no event to tabs that another page covers.
 */
class TabPageEventRegistry {
  readonly emits = new Map<string, TabPageHandlers>()

  on(handlers: TabPageHandlers) {
    this.emits.set(handlers.key, handlers)
  }

  off(key: string) {
    this.emits.delete(key)
  }

  onShow(key: string) {
    this.emits.get(key)?.onShow?.()
    this.onHide(key)
  }

  /** Hides all tabs but the given one. */
  onHide(key?: string) {
    for (const handlers of [...this.emits.values()]) {
      if (handlers.key !== key)
        handlers.onHide?.()
    }
  }

  onUnload = (key: string) => this.emits.get(key)?.onUnload?.()
  onReachBottom = (key: string) => this.emits.get(key)?.onReachBottom?.()
  onPullDownRefresh = (key: string) => this.emits.get(key)?.onPullDownRefresh?.()
  onPageScroll = (key: string) => this.emits.get(key)?.onPageScroll?.()
}

export const tabPageEventRegistry = new TabPageEventRegistry()
