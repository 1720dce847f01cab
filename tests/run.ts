// Every check of the project: `npm test`. What can run side by side does. Some of them: `npm test lint unit`.
import { spawn } from 'node:child_process'
import process from 'node:process'
import { stripVTControlCharacters } from 'node:util'
import { chromiumPath } from './chromium'

interface Check { command: string, env?: Record<string, string>, after?: string }

const builds = process.env.DEMO_BUILDS ?? 'dist/demo'

const checks: Record<string, Check> = {
  'browser-build': { command: 'uni build --mode demo', env: { UNI_OUTPUT_DIR: `${builds}/browser` } },
  'phone-build': { command: 'uni build -p app --mode demo', env: { UNI_OUTPUT_DIR: `${builds}/phone` } },
  'lint': { command: 'eslint .' },
  'types': { command: 'vue-tsc --noEmit' },
  'unit': { command: 'vitest run --project unit' },
  'browser': { command: 'vitest run --project browser --maxWorkers 4', after: 'browser-build' },
  'phone': { command: 'vitest run --project phone --maxWorkers 4', after: 'phone-build' },
}

const running = new Set<number>()
let passed = 0

function run(name: string, { command, env }: Check) {
  const start = Date.now()
  return new Promise<void>((resolve) => {
    // A group of its own, so that it ends with everything that it started
    const child = spawn(command, { shell: true, detached: true, env: { ...process.env, ...env } })
    let output = ''
    for (const stream of [child.stdout, child.stderr])
      stream.on('data', text => output += text)
    running.add(child.pid!)
    child.on('close', (code) => {
      running.delete(child.pid!)
      const time = `${((Date.now() - start) / 1000).toFixed(1)} s`
      if (code)
        fail(`${output}\n✗ ${name}, ${time}: ${command}`)
      const tests = Number(/Tests +(\d+) passed/.exec(stripVTControlCharacters(output))?.[1] ?? 0)
      passed += tests
      console.log(`✓ ${name}${tests ? `, ${tests} tests` : ''}, ${time}`)
      resolve()
    })
  })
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

const wanted = process.argv.length > 2 ? process.argv.slice(2) : Object.keys(checks)
const unknown = wanted.find(name => !checks[name])
if (unknown)
  fail(`No check is named "${unknown}". There are: ${Object.keys(checks).join(', ')}`)

chromiumPath() // installs it once, before two checks need it
const done = new Map<string, Promise<void>>()

function check(name: string): Promise<void> {
  const { after } = checks[name]
  if (!done.has(name))
    done.set(name, (after ? check(after) : Promise.resolve()).then(() => run(name, checks[name])))
  return done.get(name)!
}

Promise.all(wanted.map(check)).then(() => console.log(`${passed} passed, 0 failed`))
