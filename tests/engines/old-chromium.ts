// An old Chromium, as the web view of an old Android phone: enough of Playwright's pages for the walk through all routes.
// Playwright itself drives none from before 2021, so this speaks the few commands of the browser's protocol.
import type { BrowserContext } from 'playwright-core'
import { Buffer } from 'node:buffer'
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import process from 'node:process'
import { transform } from 'esbuild'
import WebSocket from 'ws'
import { oldestPhones } from '../../build/oldest-phones'
import { phoneScreen } from '../chromium'

/** What the harness itself uses in the page, and the app does not. */
const harnessNeeds = `Element.prototype.replaceChildren = Element.prototype.replaceChildren || function (...children) {
  this.textContent = ''
  this.append(...children)
}
window.queueMicrotask = window.queueMicrotask || (act => void Promise.resolve().then(act))`

/** The tests' own code is newer than the browser. */
async function asOldCode(script: unknown, argument?: unknown) {
  const code = typeof script === 'string' ? script : `(${script})(${JSON.stringify(argument)})`
  return typeof script === 'string' ? code : (await transform(code, { target: oldestPhones })).code
}

async function connect(url: string, hear: (method: string, event: any) => void) {
  const socket = new WebSocket(url, { perMessageDeflate: false, maxPayload: 2 ** 28 })
  await once(socket, 'open')
  const answers = new Map<number, (message: any) => void>()
  let last = 0
  socket.on('message', (text) => {
    const { id, method, params, ...answer } = JSON.parse(String(text))
    if (id)
      answers.get(id)?.(answer)
    else
      hear(method, params)
  })
  return (method: string, params = {}) => new Promise<any>((resolve, reject) => {
    answers.set(++last, ({ result, error }) => error ? reject(new Error(`${method}: ${error.message}`)) : resolve(result))
    socket.send(JSON.stringify({ id: last, method, params }))
  })
}

async function startBrowser(path: string) {
  const browser = spawn(path, [
    '--headless',
    '--no-sandbox',
    '--disable-gpu',
    '--lang=zh-CN',
    '--hide-scrollbars',
    '--remote-debugging-port=0',
    `--user-data-dir=${mkdtempSync(join(tmpdir(), 'chromium-'))}`,
    'about:blank',
  ], { stdio: ['ignore', 'ignore', 'pipe'] })
  process.once('exit', () => browser.kill())
  for (let output = ''; ;) {
    output += String((await once(browser.stderr, 'data'))[0])
    const [, host] = /DevTools listening on ws:\/\/(127\.0\.0\.1:\d+)/.exec(output) ?? []
    if (host)
      return { host, end: () => browser.kill() }
  }
}

export async function oldScreen(path: string, origin: string) {
  const { host, end } = await startBrowser(path)
  const bindings = new Map<string, (...values: any[]) => void>()
  const listeners: ((error: { page: () => { url: () => string }, error: () => Error }) => void)[] = []

  async function newPage() {
    const { webSocketDebuggerUrl } = await (await fetch(`http://${host}/json/new?about:blank`)).json() as { webSocketDebuggerUrl: string }
    let loaded = () => {}
    let url = ''
    const send = await connect(webSocketDebuggerUrl, (method, event) => {
      if (method === 'Page.loadEventFired')
        loaded()
      if (method === 'Runtime.bindingCalled')
        bindings.get(event.name.slice(2))?.(undefined, ...JSON.parse(event.payload))
      if (method === 'Runtime.exceptionThrown')
        listeners.forEach(listener => listener({ page: () => ({ url: () => url }), error: () => new Error(event.exceptionDetails.exception?.description ?? event.exceptionDetails.text) }))
    })
    const runFirst = (source: string) => send('Page.addScriptToEvaluateOnNewDocument', { source })
    await send('Page.enable')
    await send('Runtime.enable')
    await send('Emulation.setDeviceMetricsOverride', { ...phoneScreen.viewport, deviceScaleFactor: 1, mobile: true })
    await runFirst(harnessNeeds)
    for (const name of bindings.keys()) {
      await send('Runtime.addBinding', { name: `__${name}` })
      await runFirst(`window.${name} = (...values) => window.__${name}(JSON.stringify(values))`)
    }
    return {
      async evaluate(script: unknown, argument?: unknown) {
        const expression = await asOldCode(script, argument)
        const { result, exceptionDetails } = await send('Runtime.evaluate', { expression, awaitPromise: true, returnByValue: true })
        if (exceptionDetails)
          throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text)
        return result.value
      },
      addInitScript: async (script: unknown, argument?: unknown) => runFirst(await asOldCode(script, argument)),
      async goto(path: string) {
        url = new URL(path, origin).href
        const done = new Promise<void>(resolve => loaded = resolve)
        await send('Page.navigate', { url })
        await done
      },
      async screenshot({ path }: { path: string }) {
        mkdirSync(dirname(path), { recursive: true })
        writeFileSync(path, Buffer.from((await send('Page.captureScreenshot')).data, 'base64'))
      },
      bringToFront: async () => {},
    }
  }

  return {
    newPage,
    exposeBinding: async (name: string, callback: (...values: any[]) => void) => void bindings.set(name, callback),
    on: (_: string, listener: (typeof listeners)[0]) => void listeners.push(listener),
    close: async () => void end(),
  } as unknown as BrowserContext
}
