import type { Browser, CDPSession, Page } from 'playwright-core'
import type { PhonePage, PhoneSubject } from './subjects'
import { readFile } from 'node:fs/promises'
import { request } from 'node:http'
import { join } from 'node:path'
import process from 'node:process'
import { text } from 'node:stream/consumers'
import { setTimeout as wait } from 'node:timers/promises'
import { phoneScreen } from '../tests/chromium'
import { device, deviceStorage, installedApp, systemEvents } from '../tests/phone/device'
import { native } from '../tests/phone/native'
import { scriptLayer } from '../tests/phone/script-layer'
import { webviews } from '../tests/phone/webviews'

/** So long without a message is rest: less than the second of a countdown, which never ends. */
const restMs = 600
const giveUpMs = 120_000

const noCosts = () => ({ scriptCpuMs: 0, messages: 0, bytesToViews: 0, roundTrips: 0 })

/** `TRACE=1` prints every request, and every message. */
const trace = (...values: unknown[]) => process.env.TRACE && console.log(...values)

function failed(error: Error): never {
  throw error
}

/** Responses wait until they are released, and then come together: so many releases, so many round trips. */
function heldNetwork(origin: string) {
  let held: Promise<() => void>[] = []
  return {
    fetch({ url, method, headers, body }: any, done: (response: object) => void) {
      trace('request', url)
      held.push(new Promise((resolve, reject) => request(new URL(url, origin), { method, headers }, async (response) => {
        const data = await text(response)
        resolve(() => done({ ok: response.statusCode === 200, status: response.statusCode, data, headers: {} }))
      }).on('error', reject).end(body)))
    },
    isWaitedFor: () => held.length > 0,
    async release() {
      const responses = await Promise.all(held)
      held = held.slice(responses.length)
      responses.forEach(deliver => deliver())
    },
  }
}

/** The phone of the tests, with empty storage, and with meters on its script, its bridge, its network and its views. */
export async function meteredPhone(browser: Browser, { folder, origin }: PhoneSubject) {
  let costs = noCosts()
  let lastMessageAt = 0
  let onSent = (_code: string) => {}
  function count(direction: string, message: string) {
    trace(direction, message)
    costs.messages++
    lastMessageAt = Date.now()
  }

  const events = systemEvents()
  const network = heldNetwork(origin)
  const script = scriptLayer({ builtFile: path => readFile(join(folder, path), 'utf8'), log: [], failed, spent: cpuMs => costs.scriptCpuMs += cpuMs })

  const screen = await browser.newContext({ ...phoneScreen, deviceScaleFactor: 1, baseURL: origin })
  await screen.addInitScript('globalThis.__name = f => f') // tsx names the functions that are sent to the views
  const meters = new Map<Page, Promise<CDPSession>>()
  screen.on('page', page => meters.set(page, screen.newCDPSession(page).then(async (meter) => {
    await meter.send('Performance.enable', { timeDomain: 'threadTicks' })
    return meter
  })))

  let isClosed = false // a message that was on its way then is lost
  const views = await webviews(screen, script, error => isClosed || failed(error), (kind, message) => {
    count('from a view', JSON.stringify(message))
    script.enter(() => events.raise(kind, message))
  }, { reusesPages: false })
  function metered(view: any) {
    const { evalJS } = view
    view.evalJS = (code: string) => {
      count('to a view', code)
      costs.bytesToViews += Buffer.byteLength(code)
      onSent(code)
      evalJS(code)
    }
    return view
  }
  const { create } = views.api
  views.api.create = (...values: unknown[]) => metered(create(...values))
  metered(views.api.getLaunchWebview())

  async function untilQuiet(isOver: () => unknown = () => false) {
    lastMessageAt = Date.now()
    do await Promise.all([wait(50), ...views.api.all().map((view: any) => view.idle())])
    while (Date.now() - lastMessageAt < restMs && !isOver())
  }

  /** Lets the server respond, if anything waits for it. */
  async function roundTrip() {
    if (!network.isWaitedFor())
      return false
    costs.roundTrips++
    await network.release()
    return true
  }

  return {
    run: script.run,
    start: () => script.start(device(
      { globalEvent: events, key: native(events), storage: deviceStorage({}).api, webview: views.api, runtime: native({ ...installedApp }) },
      { stream: { fetch: (options: object, done: (response: object) => void) => network.fetch(options, response => script.enter(() => done(response))) } },
    )),

    /** What it costs to open a page: until its content is sent to its view, and until that is drawn and nothing moves. */
    async measure({ url, text, drawn }: PhonePage, open: () => unknown) {
      const giveUp = setTimeout(failed, giveUpMs, new Error(`${url} does not come to rest`))
      costs = noCosts()
      let untilContent: typeof costs | undefined
      onSent = code => code.includes(text) && queueMicrotask(() => untilContent ??= { ...costs }) // once this turn is counted
      await open()

      const isSent = () => untilContent
      for (await untilQuiet(isSent); !isSent(); await untilQuiet(isSent))
        await roundTrip()

      const page = await views.pageOf(String(script.run('getCurrentPages().slice(-1)[0].$page.id')))
      await page.bringToFront()
      await page.waitForFunction(
        selector => [...document.querySelectorAll(selector)].some(part => part.clientHeight && part.checkVisibility({ checkOpacity: true })),
        drawn,
        { polling: 100 },
      )
      do await untilQuiet()
      while (await roundTrip())

      const { metrics } = await (await meters.get(page)!).send('Performance.getMetrics')
      clearTimeout(giveUp)
      return { untilContent: untilContent!, untilRest: { ...costs }, viewCpuMs: metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000 }
    },

    async close() {
      isClosed = true
      script.stop()
      await screen.close()
    },
  }
}
