// The elements that native views are made of. On a phone they are the system's own; here a web view draws them.

type Handler = (event: object) => void

/** Turns the classes of an element into its styles; the runtime of native views knows how. */
let stylesOf: (element: NativeElement) => object
export const setStyleReader = (read: typeof stylesOf) => void (stylesOf = read)

const elements = new Map<number, NativeElement>()
let lastId = 0

/** How many changes the native views have been sent: on a phone each crosses the bridge. */
export const traffic = { changes: 0 }

export class NativeElement {
  readonly id = ++lastId
  parentNode: NativeElement | null = null
  children: NativeElement[] = []
  classList: string[] = []
  styleSheet = {}
  private styles = {}
  private reveals = 0
  attr: Record<string, unknown> = {}
  private handlers: Record<string, Handler> = {}

  /** `draw` is given to the root of a view: it is called after something inside changed. */
  constructor(readonly type: string, private readonly draw?: () => void) {
    elements.set(this.id, this)
  }

  get nextSibling(): NativeElement | null {
    const siblings = this.parentNode?.children ?? []
    return siblings[siblings.indexOf(this) + 1] ?? null
  }

  get previousSibling(): NativeElement | null {
    const siblings = this.parentNode?.children ?? []
    return siblings[siblings.indexOf(this) - 1] ?? null
  }

  appendChild(child: NativeElement) {
    this.insertBefore(child)
  }

  insertBefore(child: NativeElement, next?: NativeElement) {
    child.parentNode?.removeChild(child)
    this.children.splice(next ? this.children.indexOf(next) : this.children.length, 0, child)
    child.parentNode = this
    this.changed()
  }

  removeChild(child: NativeElement) {
    this.children.splice(this.children.indexOf(child), 1)
    child.parentNode = null
    this.changed()
  }

  setAttr(name: string, value: unknown) {
    this.setAttrs({ [name]: value })
  }

  setAttrs(attributes: object) {
    Object.assign(this.attr, attributes)
    this.changed()
  }

  setStyles(styles: object) {
    Object.assign(this.styles, styles)
    this.changed()
  }

  setClassList(names: string[]) {
    this.classList = names
    this.changed()
  }

  setStyleSheet(sheet: object) {
    this.styleSheet = sheet
  }

  /** Scrolls it into view. */
  reveal() {
    this.reveals++
    this.changed()
  }

  addEvent(name: string, handler: Handler) {
    this.handlers[name] = handler
  }

  removeEvent(name: string) {
    delete this.handlers[name]
  }

  /** What the web view needs to draw it and everything inside. */
  picture(): object {
    const { id, type, reveals, attr: { src, value, placeholder, current } } = this
    return { id, type, reveals, src, value, placeholder, current, styles: { ...stylesOf(this), ...this.styles }, children: this.children.map(child => child.picture()) }
  }

  /** Tells it and the elements around it what the user did, until one of them stops it. */
  fire(type: string, detail: object) {
    const event = { type, detail, target: this, stopped: false, stopPropagation: () => void (event.stopped = true), preventDefault() {} }
    this.hear(event)
  }

  private hear(event: { type: string, stopped: boolean }) {
    this.handlers[event.type]?.(event)
    if (!event.stopped)
      this.parentNode?.hear(event)
  }

  private changed(): void {
    if (!this.draw)
      return this.parentNode?.changed()
    traffic.changes++
    this.draw()
  }
}

export const fire = (id: number, name: string, detail: object) => elements.get(id)?.fire(name, detail)

/** Takes the place of a browser's `document` in the runtime of native views. */
export const document = {
  createElement: (type: string) => new NativeElement(type),
  createText(value: string) {
    const text = new NativeElement('u-text')
    text.setAttr('value', value)
    return text
  },
  createComment: () => new NativeElement('comment'),
}
