// Every check of the project: `npm test`. What can run side by side does. Some of them: `npm test lint unit`.
import { spawn } from 'node:child_process'
import { existsSync, rmSync } from 'node:fs'
import { availableParallelism, totalmem } from 'node:os'
import process from 'node:process'
import { stripVTControlCharacters } from 'node:util'
import { chromiumPath } from './chromium'
import { hasWebkit } from './engines/webkit'

interface Check {
  command: string
  env?: Record<string, string>
  after?: string[]
  /** A file that it has to write: the builder has been seen to exit silently without writing it. */
  writes?: string
  /** How many of the machine's places it takes; 1 when absent. */
  places?: number
}

const builds = process.env.DEMO_BUILDS ?? 'dist/demo'

/** A place is a core with 1.5 GB. Checks wait for theirs: all at once, they starve the screen tests or run out of memory. */
const memoryBytes = Math.min(totalmem(), process.constrainedMemory() || Infinity)
const allPlaces = Math.max(2, Math.min(availableParallelism(), Math.floor(memoryBytes / 1.5e9)))
const workers = Math.min(6, Math.floor(allPlaces / 2))

/** Node's own limit follows the machine, and on a small one is too low for the type check. */
const nodeOptions = `--max-old-space-size=4096 ${process.env.NODE_OPTIONS ?? ''}`

const named = process.argv.slice(2)

/** A build writes the routes' types when they are missing or old, which it must not do under the eyes of the type check. */
const beforeBuilds = !named.length || named.includes('types') ? ['page-table'] : []

const build = (command: string, folder: string, result: string): Check =>
  ({ command, env: { UNI_OUTPUT_DIR: `${builds}/${folder}` }, writes: `${builds}/${folder}/${result}`, after: beforeBuilds, places: 2 })

const onScreens = (project: string, ...after: string[]): Check =>
  ({ command: `vitest run --project ${project} --maxWorkers ${workers}`, after, places: allPlaces })

/** These run one after the other: a browser's windows fill all cores, and side by side they would wait for each other. */
const screenChecks: Record<string, Check> = {
  browser: onScreens('browser', 'browser-build'),
  phone: onScreens('phone', 'phone-build'),
  walk: onScreens('walk', 'browser-build', 'phone-build'),
  iphone: onScreens('iphone', 'phone-build'),
}

const checks: Record<string, Check> = {
  'page-table': { command: 'tsx build/write-page-table.ts' },
  'browser-build': build('uni build --mode demo', 'browser', 'index.html'),
  'phone-build': build('uni build -p app --mode demo', 'phone', 'app-service.js'),
  'lint': { command: 'eslint .' },
  'dead-code': { command: 'knip', after: ['page-table'] },
  'types': { command: 'vue-tsc --noEmit', after: ['page-table'] },
  'unit': { command: 'vitest run --project unit --maxWorkers 2', places: 2 },
  'unit-iphone': { command: 'bun --bun node_modules/vitest/vitest.mjs run --project unit --maxWorkers 2', places: 2 }, // in an iPhone's script engine
  ...screenChecks,
}

const running = new Set<number>()
let passed = 0

function run(name: string, { command, env, writes }: Check) {
  const start = Date.now()
  if (writes)
    rmSync(writes, { force: true })
  return new Promise<void>((resolve) => {
    // A group of its own, so that it ends with everything that it started
    const child = spawn(command, { shell: true, detached: true, env: { ...process.env, NODE_OPTIONS: nodeOptions, ...env } })
    let output = ''
    for (const stream of [child.stdout, child.stderr])
      stream.on('data', text => output += text)
    running.add(child.pid!)
    child.on('close', (code, signal) => {
      running.delete(child.pid!)
      const time = `${((Date.now() - start) / 1000).toFixed(1)} s`
      if (code !== 0) // none at all when the system has killed it
        fail(`${output}\n✗ ${name}, ${time}: ${command}${signal ? ` (${signal})` : ''}`)
      if (writes && !existsSync(writes))
        fail(`${output}\n✗ ${name}, ${time}: ${command} did not write ${writes}`)
      const tests = Number(/Tests +(\d+) passed/.exec(stripVTControlCharacters(output))?.[1] ?? 0)
      passed += tests
      console.log(`✓ ${name}${tests ? `, ${tests} tests` : ''}, ${time}`)
      resolve()
    })
  })
}

let freePlaces = allPlaces
const waiting: (() => void)[] = []

async function runInTurn(name: string) {
  const { places = 1 } = checks[name]
  // eslint-disable-next-line no-unmodified-loop-condition -- the other checks give theirs back
  while (freePlaces < places)
    await new Promise<void>(resolve => waiting.push(resolve))
  freePlaces -= places
  await run(name, checks[name])
  freePlaces += places
  waiting.splice(0).forEach(wake => wake())
}

function stopAll() {
  running.forEach(group => process.kill(-group))
  running.clear()
}

function fail(reason: string) {
  stopAll()
  console.error(reason)
  process.exit(1)
}

process.on('SIGINT', () => fail('stopped')).on('SIGTERM', () => fail('stopped'))

const wanted = named.length ? named : Object.keys(checks)
const unknown = wanted.find(name => !checks[name])
if (unknown)
  fail(`No check is named "${unknown}". There are: ${Object.keys(checks).join(', ')}`)

if (wanted.some(name => name in screenChecks))
  chromiumPath() // installs it once, before two checks need it
if (wanted.includes('iphone') && !hasWebkit()) {
  const reason = 'Nothing is tested in an iPhone\'s WebKit: it comes from Debian\'s packages, which only root can install.'
  if (process.env.CI || named.length)
    fail(reason)
  console.log(reason)
  wanted.splice(wanted.indexOf('iphone'), 1)
}
const done = new Map<string, Promise<void>>()

function check(name: string): Promise<void> {
  const { after = [] } = checks[name]
  if (!done.has(name))
    done.set(name, Promise.all(after.map(check)).then(() => runInTurn(name)))
  return done.get(name)!
}

Promise.all(wanted.map(check)).then(() => console.log(`${passed} passed, 0 failed`))
