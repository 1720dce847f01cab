type Callback = (...values: any[]) => void

/** Events by name. A callback is subscribed once, however often it is given. */
export class ImEventEmitter<Events extends Record<string, unknown[]>> {
  private dispCbs = new Map<keyof Events, Set<Callback>>()

  on<Name extends keyof Events>(name: Name, callback: (...values: Events[Name]) => void) {
    this.dispCbs.set(name, (this.dispCbs.get(name) ?? new Set<Callback>()).add(callback))
  }

  off<Name extends keyof Events>(name: Name, callback: (...values: Events[Name]) => void) {
    this.dispCbs.get(name)?.delete(callback)
  }

  fire<Name extends keyof Events>(name: Name, ...values: Events[Name]) {
    for (const callback of [...this.dispCbs.get(name) ?? []])
      callback(...values)
  }
}
