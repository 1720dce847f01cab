// WebKit, which draws every web view on an iPhone, as Debian ships it. Playwright can attach to the web views of an iPhone,
// over the protocol of their inspector. This WebKit speaks it, too.
import type { BrowserContext, Page } from 'playwright-core'
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, readdirSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:http'
import { createServer as createSocket } from 'node:net'
import { join, resolve } from 'node:path'
import process from 'node:process'
import { setTimeout as sleep } from 'node:timers/promises'
import { webkit } from 'playwright-core'
import { installPackages, phoneScreen } from '../chromium'

const iPhone = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/18.5 Mobile/15E148 Safari/604.1'

/** The small browser that comes with it, in a folder that is named after the processor. */
function findBrowser() {
  const programs = readdirSync('/usr/lib').map(folder => `/usr/lib/${folder}/webkit2gtk-4.1/MiniBrowser`)
  return existsSync('/usr/bin/Xvfb') ? programs.find(existsSync) : undefined
}

/** Installs it where there is none, if this system has it. */
export function hasWebkit() {
  try {
    return !!findBrowser() || (installPackages('libwebkit2gtk-4.1-0', 'xvfb') && !!findBrowser())
  }
  catch {
    return false // the installer has said why
  }
}

/** Starts a program that ends with this process, however that ends: a shell waits for the end of its input. */
function start(env: NodeJS.ProcessEnv, ...command: string[]) {
  const program = spawn('sh', ['-c', '"$0" "$@" & cat > /dev/null; kill $!', ...command], { env: { ...process.env, ...env } })
  program.stderr.resume() // unread, a full pipe would stop it
  return program
}

async function newDisplay() {
  const display = start({}, 'Xvfb', '-displayfd', '1', '-screen', '0', '1000x2000x24', '-nolisten', 'tcp')
  const [number] = await once(display.stdout, 'data')
  return `:${String(number).trim()}`
}

/** Writes its settings, and gives their folder: a window may be as narrow as a phone, and letters take parts of a pixel. */
function writeSettings() {
  const folder = resolve('dist/webkit')
  mkdirSync(join(folder, 'gtk-3.0'), { recursive: true })
  writeFileSync(join(folder, 'gtk-3.0/gtk.css'), '* { min-width: 0; min-height: 0; margin: 0; padding: 0; border: 0; font-size: 1px }')
  writeFileSync(join(folder, 'gtk-3.0/settings.ini'), '[Settings]\ngtk-xft-hinting=0\ngtk-xft-hintstyle=hintnone\n')
  return folder
}

async function freePort() {
  const server = createSocket().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as { port: number }
  server.close()
  return port
}

/** Playwright asks a list for the page to attach to. */
async function attach(inspector: string): Promise<Page> {
  const list = createServer((_, response) => response.end(JSON.stringify([{ webSocketDebuggerUrl: inspector }]))).listen(0, '127.0.0.1')
  await once(list, 'listening')
  const { port } = list.address() as { port: number }
  const connection = await webkit.connectOverCDP(`http://127.0.0.1:${port}`)
  list.close()
  return connection.contexts()[0].pages()[0]
}

const patienceMs = 30_000

/** The one that runs: it opens a new window. */
let browser: Promise<() => Promise<Page>> | undefined

async function startBrowser() {
  const host = `127.0.0.1:${await freePort()}`
  const program = start(
    {
      DISPLAY: await newDisplay(),
      XDG_CONFIG_HOME: writeSettings(),
      WEBKIT_INSPECTOR_HTTP_SERVER: host,
      WEBKIT_DISABLE_COMPOSITING_MODE: '1', // its threads crash in the software renderer of some machines
    },
    findBrowser()!,
    '--private',
    '--enable-developer-extras=true',
    '--javascript-can-open-windows-automatically=true',
    `--user-agent=${iPhone}`,
    'about:blank',
  )

  const known = new Set<string>()
  async function newInspector() {
    for (const start = Date.now(); Date.now() - start < patienceMs; await sleep(20)) {
      const list = await fetch(`http://${host}/`).then(response => response.text(), () => '')
      const found = list.match(/\/socket\/\d+\/\d+\/WebPage/g)?.find(path => !known.has(path))
      if (found) {
        known.add(found)
        return `ws://${host}${found}`
      }
    }
    throw new Error(`WebKit has opened no window in ${patienceMs / 1000} s`)
  }

  // The process that draws the pages can crash alone. The browser says so and lives on, and Playwright would wait without end
  program.stderr.on('data', text => String(text).includes(' WebProcess ') && program.stdin.end())

  const first = await attach(await newInspector())
  first.on('close', () => {
    console.error('WebKit has crashed, and the test that ran in it fails. The system\'s log may say why.')
    browser = undefined // the next test starts a new one
  })
  const { width, height } = phoneScreen.viewport
  let turn: Promise<unknown> = Promise.resolve()
  async function open() {
    await first.evaluate(size => void window.open('about:blank', '_blank', size), `popup,width=${width},height=${height}`)
    return attach(await newInspector())
  }
  return () => {
    const page = turn.then(open) // one after the other, to tell them apart
    turn = page.catch(() => {})
    return page
  }
}

/** The members of Playwright's context that the phones need. All contexts share one browser, which keeps no data. */
export async function webkitScreen(origin: string) {
  const open = await (browser ??= startBrowser())
  const pages: Page[] = []
  const preparations: ((page: Page) => unknown)[] = []
  return {
    async newPage() {
      const page = await open()
      pages.push(page)
      page.setDefaultTimeout(20_000)
      for (const prepare of preparations)
        await prepare(page)
      const goto = page.goto.bind(page)
      return Object.assign(page, { goto: (url: string) => goto(new URL(url, origin).href) })
    },
    exposeBinding: async (name: string, callback: Parameters<Page['exposeBinding']>[1]) => void preparations.push(page => page.exposeBinding(name, callback)),
    on(_: 'weberror', listener: (event: { page: () => Page, error: () => Error }) => void) {
      preparations.push(page => page.on('pageerror', error => listener({ page: () => page, error: () => error })))
    },
    close: async () => pages.forEach(page => page.evaluate(() => window.close()).catch(() => {})), // a page that hangs never answers
  } as unknown as BrowserContext
}
