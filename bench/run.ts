// Compares the app with an empty one of the same runtime: `npm run bench`, or one build: `npm run bench -- phone`.
// Both are measured in turn on one machine, so the ratios hold where the milliseconds do not.
import type { PhoneSubject } from './subjects'
import type { Sample } from './table'
import { fork } from 'node:child_process'
import process from 'node:process'
import { browserAims, phoneAims } from './aims'
import { measureInBrowser } from './browser'
import { app, emptyPage, emptyPhoneApp, phoneApp } from './subjects'
import { tableOf } from './table'

/** In a process of its own: without JIT, as on an iPhone, and with one thread, whose CPU time is then the script's. */
function measureOnPhone(subjects: PhoneSubject[]) {
  const execArgv = ['--jitless', '--no-expose-wasm', '--single-threaded', '--expose-gc', '--import', 'tsx', '--import', './bench/without-wasm.ts']
  return new Promise<Sample[]>((resolve, reject) => fork('bench/phone.ts', [JSON.stringify(subjects)], { execArgv })
    .on('message', resolve)
    .on('close', () => reject(new Error('The phone ended without its figures'))))
}

const tables = {
  phone: async () => tableOf(await measureOnPhone([await phoneApp(), await emptyPhoneApp()]), phoneAims),
  browser: async () => tableOf(await measureInBrowser([await app(), await emptyPage()]), browserAims),
}

async function bench(named: string[]) {
  for (const [build, measure] of Object.entries(tables)) {
    if (named.length && !named.includes(build))
      continue
    console.log(`The ${build} build`)
    console.table(await measure(), ['app', 'empty app', '×', 'aim', 'result'])
  }
  process.exit()
}

bench(process.argv.slice(2))
