import { randomUUID } from 'node:crypto'
import process from 'node:process'
import { fileURLToPath } from 'node:url'
import { types } from 'node:util'
import vm from 'node:vm'
import { build } from 'esbuild'
import { system } from './system'

/** The phone runtime, ready for a bare context. Built once for all phones of this process. */
let runtime: Promise<string> | undefined

async function bundleRuntime() {
  const file = (path: string) => fileURLToPath(new URL(`runtime/${path}`, import.meta.url))
  const { outputFiles } = await build({
    entryPoints: [file('index.js')],
    inject: [file('native-document.ts')],
    alias: { vue: '@dcloudio/uni-app-vue/dist/vue.runtime.esm.prod.js' },
    define: { 'process.env.NODE_ENV': '"production"' },
    bundle: true,
    write: false,
    format: 'iife',
    logLevel: 'silent',
  })
  return outputFiles[0].text
}

/** Runs first: takes away what the script engines of the oldest phones lack. */
const beAsOldPhones = `[
  [Object, 'fromEntries', 'hasOwn', 'groupBy'],
  [Promise, 'allSettled', 'any', 'withResolvers'],
  [Array.prototype, 'at', 'flat', 'flatMap', 'findLast', 'findLastIndex', 'toSorted', 'toReversed', 'toSpliced', 'with'],
  [String.prototype, 'at', 'matchAll', 'replaceAll', 'isWellFormed', 'toWellFormed'],
].forEach(([owner, ...names]) => names.forEach(name => delete owner[name]))`

interface ScriptLayerOptions {
  /** Reads a file of the phone build. */
  builtFile: (path: string) => Promise<string>
  log: string[]
  failed: (error: Error) => void
  /** Is told the CPU time of every turn of the script. Its promises then go on only within `run` and `enter`. */
  spent?: (cpuMs: number) => void
}

/** Where the app's own code runs on a phone: a JavaScript engine with nothing of a browser in it. */
export function scriptLayer({ builtFile, log, failed, spent }: ScriptLayerOptions) {
  const timers: NodeJS.Timeout[] = []
  let isStopped = false
  function keep(timer: NodeJS.Timeout) {
    if (isStopped) // by a callback of the phone's that came late
      clearTimeout(timer)
    timers.push(timer)
    return timer
  }
  const write = (...values: unknown[]) => void log.push(values.join(' '))
  const globals: Record<string, any> = {
    console: {
      log: write,
      info: write,
      debug: write,
      warn: write,
      error: (...values: unknown[]) => failed(values.find(types.isNativeError) ?? new Error(values.join(' '))),
    },
    setTimeout: (run: () => void, time?: number) => keep(setTimeout(enter, time, run)),
    setInterval: (run: () => void, time?: number) => keep(setInterval(enter, time, run)),
    clearTimeout,
    clearInterval,
  }
  const context = vm.createContext(globals, { microtaskMode: spent && 'afterEvaluate' })
  const nothing = new vm.Script('')

  /** A turn of the script: what the phone calls in it, and the promises that follow from that. */
  function enter<Result>(act: () => Result) {
    if (!spent)
      return act()
    const before = process.cpuUsage()
    const result = act()
    nothing.runInContext(context)
    const { user, system } = process.cpuUsage(before)
    spent((user + system) / 1000)
    return result
  }
  const run = (code: string, filename?: string) => enter(() => vm.runInContext(code, context, { filename }))
  /** The engine remembers the scripts that it has compiled. A phone that starts the app does not. */
  const asNew = (code: string) => spent ? `${code}\n// ${randomUUID()}` : code

  return {
    run,
    enter,

    /** Starts the app. `native` is what the phone puts beside it: `plus` and `weex`. */
    async start(native: { plus: unknown, weex: unknown }) {
      Object.assign(globals, native)
      if (!spent) // what takes their place would count
        run(beAsOldPhones)
      run(`globalThis.global = globalThis; globalThis.exports = { platform: "${system.name}" }`)
      run(asNew(await (runtime ??= bundleRuntime())), 'runtime.js')
      // The configuration script hands over the page table, and takes away what a phone's script layer lacks: window, document, fetch, localStorage …
      globals.service = {
        register(_: unknown, service: any) {
          const { global: _global, ...own } = service.create(1, native, {}).instance
          Object.assign(globals, own)
        },
      }
      for (const file of ['app-config-service.js', 'app-service.js'])
        run(asNew(await builtFile(file)), file)
    },

    /** Runs the code of a native view; `draw` gets a picture of it whenever something changed. */
    async openNativeView(path: string, webview: object, draw: (picture: object) => void) {
      const code = await builtFile(path)
      const view = run(asNew(`(function (Vue, plus) {${code}\n})`), path)
      enter(() => globals.nativeViews.open(view, webview, draw))
    },
    tapNativeView: (element: number, event: string, detail: object) => globals.nativeViews.fire(element, event, detail),

    stop() {
      isStopped = true
      timers.forEach(clearTimeout)
    },
  }
}

export type ScriptLayer = ReturnType<typeof scriptLayer>
