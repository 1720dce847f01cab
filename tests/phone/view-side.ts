interface Picture {
  id: number
  type: string
  src?: string
  value?: string
  placeholder?: string
  /** The page that a swiper shows. */
  current?: number
  /** How often it was asked to scroll into view. */
  reveals: number
  styles: Record<string, string | number>
  children: Picture[]
}

/**
 * Runs in each web view before its own scripts: the phone as a view sees it, and what draws native views on the page.
 * It is sent as text, so it can use nothing from outside.
 */
export function viewSide({ source, system }: { source: string, system: { name: string, version: string } }) {
  const id = location.search.slice(1)
  // eslint-disable-next-line no-new-func
  const native = new Function(`return ${source}`)()
  const toApp = (kind: string, ...values: unknown[]) => (window as any).toApp(id, kind, ...values)
  // A folder or file: a canvas exports its picture this way. What is written gathers in `window.writtenFiles`, as Base64
  const writtenFiles: string[] = []
  const entry: object = native({
    getDirectory: (_name: string, _flags: object, found: (entry: object) => void) => found(entry),
    getFile: (_name: string, _flags: object, found: (entry: object) => void) => found(entry),
    createWriter(created: (writer: object) => void) {
      const writer = native({
        writeAsBinary(content: string) {
          writtenFiles.push(content)
          writer.onwrite()
        },
      })
      created(writer)
    },
  })
  const plus = native({
    os: native(system),
    screen: native({ scale: 2, getCurrentSize: () => ({ resolutionWidth: 390, resolutionHeight: 844 }) }),
    navigator: native({
      getStatusbarHeight: () => 20,
      getSafeAreaInsets: () => ({ top: 0, bottom: 0, left: 0, right: 0 }),
      isImmersedStatusbar: () => true,
      getUIStyle: () => 'light',
    }),
    io: native({
      convertLocalFileSystemURL: (path: string) => path.replace('_www', `${location.origin}/phone`),
      resolveLocalFileSystemURL: (_path: string, found: (entry: object) => void) => found(entry),
    }),
    webview: native({
      currentWebview: () => native({ id, getStyle: () => ({ width: innerWidth }) }), // an iPhone's view reads its width here
      create(url: string, _id: string, style: object) {
        Object.assign(window, { embeddedSite: { url, style } })
        return native()
      },
      // A native page is only drawn here. On a phone it has no web view, which would report that it is ready
      postMessageToUniNView: (message: object) => location.hash === '#native' || toApp('plusMessage', { data: JSON.parse(JSON.stringify(message)) }),
    }),
  })
  document.addEventListener('DOMContentLoaded', () => {
    document.documentElement.style.fontFamily = 'sans-serif'
    document.dispatchEvent(new Event('plusready'))
  })

  const drawn = new Map<number, HTMLElement>()
  const tags: Record<string, string> = { 'u-text': 'span', 'u-image': 'img', 'image': 'img', 'u-input': 'input', 'u-textarea': 'textarea' }
  const plainNumbers = /^(?:flex|opacity|zIndex|fontWeight)/
  let screenWidth = 0 // read once for each drawing, since each reading lays the page out
  const size = (value: string | number) => typeof value === 'number'
    ? `${value}px`
    : value.replace(/([\d.]+)rpx/g, (_, rpx) => `${rpx * screenWidth / 750}px`)

  function draw({ id, type, src, value = '', placeholder, current = 0, reveals, styles, children }: Picture) {
    const element = drawn.get(id) ?? document.createElement(tags[type] ?? 'div')
    drawn.set(id, element)
    element.dataset.native = String(id)
    if (src) {
      element.setAttribute('src', src.replace(/^\/(?!\/)/, '/phone/'))
      element.setAttribute('alt', '') // a native picture says nothing by itself
    }
    if (placeholder)
      element.setAttribute('placeholder', placeholder)
    if (type === 'u-text')
      element.textContent = value
    else if ('value' in element && element.value !== value)
      element.value = value

    element.style.cssText = `box-sizing: border-box; border: 0 solid; padding: 0; ${tags[type] ? '' : 'display: flex; flex-direction: column;'}`
    element.style.cssText += 'flex-shrink: 0; min-height: 0; min-width: 0; background: none; resize: none; outline: 0; white-space: pre-wrap;'
    if (type === 'comment')
      element.style.display = 'none'
    if (type === 'u-textarea')
      element.setAttribute('rows', '1')
    if (type === 'list' || type === 'scroll-view')
      element.style.overflowY = 'auto'
    for (const [name, value] of Object.entries(styles))
      (element.style as any)[name] = plainNumbers.test(name) ? value : size(value)

    const inside = children.map(draw)
    if (type !== 'u-text' && (inside.length !== element.children.length || inside.some((child, i) => child !== element.children[i])))
      element.replaceChildren(...inside)
    if (type === 'swiper') {
      const pages = inside.filter((_, i) => children[i].type === 'swiper-item')
      pages.forEach((page, i) => Object.assign(page.style, i === current ? { flex: 1 } : { display: 'none' }))
    }
    if (reveals > Number(element.dataset.reveals ?? 0))
      queueMicrotask(() => element.scrollIntoView()) // once all is drawn
    element.dataset.reveals = String(reveals)
    return element
  }

  /** Lays a native view on the page, or draws it anew. */
  function drawNativeView(picture: Picture, place: Record<string, string>) {
    screenWidth = innerWidth
    const view = draw(picture)
    Object.assign(view.style, { position: 'fixed', left: 0, right: 0, ...place })
    ;(view.firstElementChild as HTMLElement).style.flex = '1'
    if (view.isConnected)
      return
    document.body.append(view)
    const events = { click: 'click', input: 'input', keydown: 'confirm', focusin: 'focus', focusout: 'blur' }
    for (const [heard, event] of Object.entries(events)) {
      view.addEventListener(heard, (happened) => {
        if (happened instanceof KeyboardEvent) {
          if (happened.key !== 'Enter')
            return
          happened.preventDefault()
        }
        const { dataset, value } = happened.target as HTMLInputElement
        toApp('native', Number(dataset.native), event, { value })
      })
    }
  }

  Object.assign(window, { plus, drawNativeView, writtenFiles })
}
