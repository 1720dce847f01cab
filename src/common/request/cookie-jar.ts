import { deviceItem } from '@/common/storage'
import { safeDecode } from '@/common/utils/query'

const storedCookies = deviceItem<string>('cookies')
const dayMs = 86400000

/**
 * The cookies that servers gave to the phone. A browser keeps its own.
 * Entries are stored as `name=value;path=/`, the value encoded.
 */
export class CookieJar {
  private records = new Map<string, string>()

  /** Takes what is stored: by an earlier run, or by the app if this is a native view's jar. */
  init() {
    this.records.clear()
    for (const piece of (storedCookies.get() ?? '').split('; ')) {
      const middle = piece.indexOf('=')
      if (middle > 0)
        this.records.set(piece.slice(0, middle), piece.slice(middle + 1))
    }
  }

  get(name: string, whole = false) {
    const record = this.records.get(name)
    return record === undefined ? null : whole ? record : record.split(';')[0]
  }

  getAll() {
    return [...this.records].map(([name, record]) => `${name}=${record}`).join('; ')
  }

  /** What a request carries: the values as the server wrote them, without attributes. */
  header() {
    return [...this.records].map(([name, record]) => `${name}=${safeDecode(record.split(';')[0])}`).join('; ')
  }

  set(name: string, value: string, { expires }: { expires?: number } = {}) {
    const until = expires === undefined ? '' : `;expires=${new Date(Date.now() + expires * dayMs).toUTCString()}`
    this.records.set(name, `${encodeURIComponent(value)}${until};path=/`)
    this.setCookie()
  }

  remove(name: string) {
    if (this.records.delete(name))
      this.setCookie()
  }

  removeAll() {
    this.records.clear()
    this.setCookie()
  }

  setCookie() {
    storedCookies.set(this.getAll())
  }
}

export const cookieJar = new CookieJar()
