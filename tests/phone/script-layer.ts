import { fileURLToPath } from 'node:url'
import { types } from 'node:util'
import vm from 'node:vm'
import { build } from 'esbuild'
import { inject } from 'vitest'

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

/** A file of the phone build. */
async function builtFile(path: string) {
  const answer = await fetch(`${inject('origin')}/phone/${path}`)
  if (!answer.ok)
    throw new Error(`The phone build lacks ${path}`)
  return answer.text()
}

/** Where the app's own code runs on a phone: a JavaScript engine with nothing of a browser in it. */
export function scriptLayer(log: string[], failed: (error: Error) => void) {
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
    setTimeout: (run: () => void, time?: number) => keep(setTimeout(run, time)),
    setInterval: (run: () => void, time?: number) => keep(setInterval(run, time)),
    clearTimeout,
    clearInterval,
  }
  const context = vm.createContext(globals)
  const run = (code: string, filename?: string) => vm.runInContext(code, context, { filename })

  return {
    run,

    /** Starts the app. `native` is what the phone puts beside it: `plus` and `weex`. */
    async start(native: { plus: unknown, weex: unknown }) {
      Object.assign(globals, native)
      run('globalThis.global = globalThis; globalThis.exports = { platform: "Android" }')
      run(await (runtime ??= bundleRuntime()), 'runtime.js')
      // The configuration script hands over the page table, and takes away what a phone's script layer lacks: window, document, fetch, localStorage …
      globals.service = {
        register(_: unknown, service: any) {
          const { global: _global, ...own } = service.create(1, native, {}).instance
          Object.assign(globals, own)
        },
      }
      for (const file of ['app-config-service.js', 'app-service.js'])
        run(await builtFile(file), file)
    },

    /** Runs the code of a native view; `draw` gets a picture of it whenever something changed. */
    async openNativeView(path: string, webview: object, draw: (picture: object) => void) {
      const code = await builtFile(path)
      globals.nativeViews.open(run(`(function (Vue, plus) {${code}\n})`, path), webview, draw)
    },
    tapNativeView: (element: number, event: string, detail: object) => globals.nativeViews.fire(element, event, detail),

    stop() {
      isStopped = true
      timers.forEach(clearTimeout)
    },
  }
}

export type ScriptLayer = ReturnType<typeof scriptLayer>
