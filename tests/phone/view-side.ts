interface Picture {
  id: number
  type: string
  src?: string
  value?: string
  placeholder?: string
  styles: Record<string, string | number>
  children: Picture[]
}

/**
 * Runs in each web view before its own scripts: the phone as a view sees it, and what draws native views on the page.
 * It travels as text, so it can use nothing from outside.
 */
export function viewSide({ source }: { source: string }) {
  const id = location.search.slice(1)
  // eslint-disable-next-line no-new-func
  const native = new Function(`return ${source}`)()
  const toApp = (window as any).toApp as (kind: string, ...values: unknown[]) => void
  const plus = native({
    os: native({ name: 'Android', version: '13' }),
    screen: native({ scale: 2, getCurrentSize: () => ({ resolutionWidth: 390, resolutionHeight: 844 }) }),
    navigator: native({
      getStatusbarHeight: () => 20,
      getSafeAreaInsets: () => ({ top: 0, bottom: 0, left: 0, right: 0 }),
      isImmersedStatusbar: () => true,
      getUIStyle: () => 'light',
    }),
    io: native({ convertLocalFileSystemURL: (path: string) => path.replace('_www', `${location.origin}/phone`) }),
    webview: native({
      currentWebview: () => native({ id, getStyle: () => ({}) }),
      create(url: string, _id: string, style: object) {
        Object.assign(window, { embeddedSite: { url, style } })
        return native()
      },
      postMessageToUniNView: (message: object) => toApp('plusMessage', { data: JSON.parse(JSON.stringify(message)) }),
    }),
  })
  document.addEventListener('DOMContentLoaded', () => {
    document.documentElement.style.fontFamily = 'sans-serif'
    document.dispatchEvent(new Event('plusready'))
  })

  const drawn = new Map<number, HTMLElement>()
  const tags: Record<string, string> = { 'u-text': 'span', 'u-image': 'img', 'image': 'img', 'u-input': 'input', 'u-textarea': 'textarea' }
  const plainNumbers = /^(?:flex|opacity|zIndex|fontWeight)/
  const size = (value: string | number) => typeof value === 'number'
    ? `${value}px`
    : value.replace(/([\d.]+)rpx/g, (_, rpx) => `${rpx * innerWidth / 750}px`)

  function draw({ id, type, src, value = '', placeholder, styles, children }: Picture) {
    const element = drawn.get(id) ?? document.createElement(tags[type] ?? 'div')
    drawn.set(id, element)
    element.dataset.native = String(id)
    element.hidden = type === 'comment'
    if (src)
      element.setAttribute('src', src.replace(/^\/(?!\/)/, '/phone/'))
    if (placeholder)
      element.setAttribute('placeholder', placeholder)
    if (type === 'u-text')
      element.textContent = value
    else if ('value' in element && element.value !== value)
      element.value = value

    element.style.cssText = `box-sizing: border-box; border: 0 solid; padding: 0; ${tags[type] ? '' : 'display: flex; flex-direction: column;'}`
    if (type === 'list' || type === 'scroll-view')
      element.style.overflowY = 'auto'
    for (const [name, value] of Object.entries(styles))
      (element.style as any)[name] = plainNumbers.test(name) ? value : size(value)

    const inside = children.map(draw)
    if (type !== 'u-text' && (inside.length !== element.children.length || inside.some((child, i) => child !== element.children[i])))
      element.replaceChildren(...inside)
    return element
  }

  /** Lays a native view on the page, or draws it anew. */
  function drawNativeView(picture: Picture, place: Record<string, string>) {
    const view = draw(picture)
    Object.assign(view.style, { position: 'fixed', left: 0, right: 0, ...place })
    ;(view.firstElementChild as HTMLElement).style.flex = '1'
    if (view.isConnected)
      return
    document.body.append(view)
    const events = { click: 'click', input: 'input', change: 'confirm', focusin: 'focus', focusout: 'blur' }
    for (const [heard, event] of Object.entries(events)) {
      view.addEventListener(heard, ({ target }) => {
        const { dataset, value } = target as HTMLInputElement
        toApp('native', Number(dataset.native), event, { value })
      })
    }
  }

  Object.assign(window, { plus, drawNativeView })
}
