import type { BrowserContext, Page } from 'playwright-core'
import type { ScriptLayer } from './script-layer'
import { setTimeout as sleep } from 'node:timers/promises'
import { native } from './native'
import { system } from './system'
import { viewSide } from './view-side'

/** A browser may never answer, and Playwright waits for a script without end. The test then says so, in place of hanging. */
const patienceMs = 60_000

type Hear = (kind: string, ...values: [any, any, any]) => void

/** The app's web views, each a page of the tests' browser, and the native views that lie on them. `hear` gets what they say. */
export async function webviews(screen: BrowserContext, script: ScriptLayer, failed: (error: Error) => void, hear: Hear, { reusesPages = true } = {}) {
  const open = new Map<string, any>()
  // The page of a closed view lives on until it serves another, and is heard no more
  screen.on('weberror', error => open.has(new URL(error.page()!.url()).search.slice(1)) && failed(error.error()))
  await screen.exposeBinding('toApp', (_, id: string, ...message: Parameters<Hear>) => void (open.has(id) && hear(...message)))

  const spare: Page[] = []

  async function newPage(id: string, isNative: boolean) {
    let page = spare.pop()
    if (!page) {
      page = await screen.newPage()
      await page.addInitScript(viewSide, { source: native.toString(), system })
    }
    await page.goto(`/phone/__uniappview.html?${id}${isNative ? '#native' : ''}`)
    return page
  }

  function create(id: string, style: Record<string, any> = {}, extras: Record<string, any> = {}) {
    const { uniNView, zindex, background, ...place } = style
    const page = extras.__uniapp_host ? undefined : newPage(id, !!uniNView) // a view that lies on another has no page of its own
    const report = (error: Error) => void (open.has(id) && failed(error)) // a closed view hears nothing
    let queue: Promise<unknown> = Promise.resolve(page).catch(report) // scripts reach a view in the order they were sent
    const inOrder = (act: (page: Page) => Promise<unknown>) => {
      if (open.has(id)) // a closed view's page may serve another by now
        queue = queue.then(async () => act(await page!)).catch(report)
    }

    const webview = native({
      id,
      nvue: false,
      loaded: false,
      popupSubNVueWebviews: undefined,
      ...extras,
      page,
      idle: () => queue,
      evalJS: (code: string) => inOrder(page => page.evaluate(code)),
      /** As text: Playwright takes many seconds to hand over thousands of objects. */
      draw: (...values: [picture: object, place: object]) =>
        inOrder(page => page.evaluate(json => (window as any).drawNativeView(...JSON.parse(json)), JSON.stringify(values))),
      append: (child: any) => child.runOn?.(webview),
      /** Runs the code of a native view, and draws it on a web view. */
      runOn: uniNView && ((carrier: any) => script.openNativeView(
        `${uniNView.path.replace(/^\/|\.js$/g, '')}.js`,
        webview,
        picture => carrier.draw(picture, page ? { top: 0, bottom: 0, background: 'white' } : { ...place, zIndex: zindex, background }),
      ).catch(failed)),
      show: (...args: unknown[]) => args.filter(arg => typeof arg === 'function').forEach(shown => setTimeout(shown)),
      getStyle: () => style,
      /** Of the title bar it changes only what is named. */
      setStyle: ({ titleNView, ...changes }: Record<string, any>) =>
        void Object.assign(style, changes, titleNView && { titleNView: { ...style.titleNView, ...titleNView } }),
      isVisible: () => true,
      parent: () => null,
      children: () => [],
      close() {
        webview.closed()
        if (open.delete(id)) // closed twice, its page would serve two views
          page?.then(page => queue.then<unknown>(() => reusesPages ? spare.push(page) : page.close()), report)
      },
    })
    open.set(id, webview)
    if (page)
      webview.runOn?.(webview)
    return webview
  }

  create('1') // the one that the app starts in

  return {
    /** What the app knows as `plus.webview`. */
    api: native({
      getLaunchWebview: () => open.get('1'),
      getWebviewById: (id: string) => open.get(String(id)) ?? null,
      create: (_url: string, id: string, style: object, extras: object) => create(String(id), style, extras),
      all: () => [...open.values()],
      getSecondWebview: () => null,
    }),
    /** A view's page, with all drawn that was sent to it. */
    async pageOf(id: string): Promise<Page> {
      const webview = open.get(id)
      const isIdle = webview.idle().then(() => true)
      if (!await Promise.race([isIdle, sleep(patienceMs, false, { ref: false })]))
        throw new Error(`View ${id} has not drawn in ${patienceMs / 1000} s what was sent to it`)
      return webview.page
    },
  }
}
