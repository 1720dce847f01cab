import { execFileSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import process from 'node:process'
import { chromium } from 'playwright-core'

const whole = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

/** The programs that serve; the first is also the package to install. The shell is a Chromium without a window's machinery. */
const kinds = { any: ['chromium-headless-shell', ...whole], whole }

const onPath = (name: string) => (process.env.PATH ?? '').split(delimiter).map(folder => join(folder, name)).find(existsSync)

function find(names: string[]) {
  if (process.env.CHROMIUM_PATH)
    return process.env.CHROMIUM_PATH
  const installed = names.map(onPath).find(Boolean)
  return installed ?? (existsSync(chromium.executablePath()) ? chromium.executablePath() : undefined)
}

const run = (command: string, ...args: string[]) => execFileSync(command, args, { stdio: 'inherit' })

/** Installs packages of Debian, or says that this is another system or user. */
export function installPackages(...names: string[]) {
  if (process.getuid?.() !== 0 || !onPath('apt-get'))
    return false
  run('apt-get', 'update', '-q')
  run('apt-get', 'install', '-qy', '--no-install-recommends', ...names)
  return true
}

/** The browser that draws the tests' screens, installed where there is none. */
export function chromiumPath(kind: keyof typeof kinds = 'any') {
  const names = kinds[kind]
  if (!find(names) && !installPackages(names[0], 'fonts-noto-cjk'))
    run('npx', 'playwright-core', 'install', 'chromium')
  const found = find(names)
  if (!found)
    throw new Error('No Chromium here. Install it, or say in CHROMIUM_PATH where it is.')
  return found
}

/** The phone that the browser plays. */
export const phoneScreen = { viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, isMobile: true, hasTouch: true, locale: 'zh-CN' }
