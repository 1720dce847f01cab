// The phone build, run without a phone: its script layer in a bare JavaScript context of this process, each of its web
// views as a page of the tests' browser. Taps, navigation, storage and requests take the same way as on a phone.
import type { Page } from 'playwright-core'
import type { Fault } from '../../demo/faults'
import process from 'node:process'
import { setImmediate } from 'node:timers/promises'
import { types } from 'node:util'
import { test as base, expect, inject } from 'vitest'
import { keepFailure, newScreen } from '../screen'
import { device, deviceStorage, installedApp, speaker, systemEvents } from './device'
import { systemDialogs } from './dialogs'
import { native } from './native'
import { network } from './network'
import { scriptLayer } from './script-layer'
import { sockets } from './sockets'
import { webviews } from './webviews'

export interface PhoneOptions {
  /** What local storage holds at the start. */
  storage?: Record<string, unknown>
  /** The demo's shopper is logged in. */
  loggedIn?: boolean
  /** Where the application that the app runs in starts it: `{ path: 'pages/order/index', query: 'type=1' }`. */
  launch?: { path: string, query?: string }
  /** What goes wrong on the server from the start. */
  faults?: Fault[]
  /** Members of `plus`: `{ payment: native({ getChannels: … }) }`. */
  plus?: Record<string, unknown>
  /** Native modules by name, as `uni.requireNativePlugin` finds them. */
  modules?: Record<string, unknown>
}

async function builtFile(path: string) {
  const response = await fetch(`${inject('origin')}/phone/${path}`)
  if (!response.ok)
    throw new Error(`The phone build lacks ${path}`)
  return response.text()
}

export async function startPhone({ storage = {}, loggedIn, launch: redirect, faults, plus = {}, modules = {} }: PhoneOptions = {}) {
  const { dialogs, toasts, answer, nativeUI } = systemDialogs()
  const line = network()
  const store = deviceStorage(storage)
  const log: string[] = []
  const errors: Error[] = []
  const hostEvents: { event: string, data: unknown }[] = []
  const hostReplies: ((reply: unknown) => void)[] = []
  const openedAddresses: string[] = []
  const sounds: string[] = []

  if (faults)
    await line.arm(faults)
  if (loggedIn)
    store.texts.set('token', await line.newToken())

  async function launch() {
    let running = true
    const failed = (error: Error) => void (running && errors.push(error))
    // A refused request that no page waits for is no error: the client has told the user
    const uncaught = (reason: unknown) => void (types.isNativeError(reason) ? failed(reason) : log.push(`unhandled: ${JSON.stringify(reason)}`))
    process.on('unhandledRejection', uncaught).on('uncaughtException', uncaught)

    const events = systemEvents()
    const connections = sockets()
    const script = scriptLayer({ builtFile, log, failed })
    const screen = await newScreen()
    const views = await webviews(screen, script, failed, (kind, ...values) => {
      if (kind === 'native')
        script.tapNativeView(...values)
      else
        events.raise(kind, values[0])
    })
    await script.start(device({
      globalEvent: events,
      key: native(events),
      nativeUI,
      audio: speaker(sounds),
      storage: store.api,
      webview: views.api,
      runtime: native({ ...installedApp, openURL: (address: string) => void openedAddresses.push(address) }),
      ...plus,
    }, {
      'stream': { fetch: (request: object, done: (response: object) => void) => line.fetch(request, response => running && done(response)) },
      'uni-webSocket': connections.module,
      'dom': native({ scrollToElement: (element: { reveal: () => void }) => element.reveal() }),
      ...modules,
      'plus': {
        getRedirectInfo: () => redirect,
        sendNativeEvent(event: string, data: unknown, reply: (reply: unknown) => void) {
          hostEvents.push({ event, data })
          hostReplies.push(reply)
        },
      },
    }))

    return {
      ...views,
      run: script.run,
      raise: events.raise,
      async close() {
        await setImmediate() // errors of the last moment count
        running = false
        connections.end()
        script.stop()
        await screen.close()
        process.off('unhandledRejection', uncaught).off('uncaughtException', uncaught)
      },
    }
  }

  let app = await launch()
  const route = () => app.run('getCurrentPages().slice(-1)[0]?.route') as string | undefined

  return {
    /** What the app and its runtime wrote to the console. */
    log,
    /** Errors that nobody caught, in the app or in its views. They fail the test, unless it takes them out. */
    errors,
    storage: store.texts,
    toasts,
    dialogs,
    answer,
    arm: line.arm,
    readBooks: line.readBooks,
    openRequests: line.openRequests,
    strayRequests: line.strayRequests,
    /** What the app told the application that it may run in. */
    hostEvents,
    /** Plays that application: replies to the oldest event that has had no reply. */
    replyAsHost: (reply: unknown) => hostReplies.shift()!(reply),
    /** URLs that the app handed to the system, to be opened elsewhere. */
    openedAddresses,
    /** The files that it has played. */
    sounds,
    /** Runs code in the app's script layer: `run('getCurrentPages().length')`. */
    run: (code: string) => app.run(code),
    /** The page on top, as a Playwright page, with all drawn that was sent to it. Given a route, it waits for that page. */
    async screen(expected?: string): Promise<Page> {
      const onTop = expect.poll(route, { timeout: 20_000 })
      await (expected ? onTop.toBe(expected) : onTop.toBeTruthy())
      const page = await app.pageOf(String(app.run('getCurrentPages().slice(-1)[0].$page.id')))
      await page.bringToFront() // a browser hardly draws what lies behind
      return page
    },
    /** Taps the phone's own back button. */
    back: () => void app.raise('backbutton'),
    /** Its network comes back. */
    reconnect: () => void app.raise('netchange'),
    /** Has its user look at another app for a moment. */
    visitAnotherApp() {
      app.raise('pause')
      app.raise('resume')
    },
    /** Ends the app and starts it again. Storage stays. */
    async restart() {
      await app.close()
      app = await launch()
    },
    close: () => app.close(),
  }
}

/** A test that can start phones. They are closed at its end; an error that nobody caught fails it. */
export const test = base.extend<{ start: typeof startPhone }>({
  start: async ({ task }, use) => {
    const phones: Awaited<ReturnType<typeof startPhone>>[] = []
    await use(async (options) => {
      const phone = await startPhone(options)
      phones.push(phone)
      return phone
    })
    try {
      for (const phone of phones)
        await keepFailure(task, phone.screen)
    }
    finally {
      await Promise.all(phones.map(phone => phone.close()))
    }
    for (const { errors: [error] } of phones) {
      if (error)
        throw error
    }
  },
})
