import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { builds } from '../../vite.preview.config'

const build = join(builds, 'phone')

function textOf(folder: string, files: RegExp) {
  const paths = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(path => files.test(path))
  return paths.map(path => readFileSync(join(folder, path), 'utf8')).join('\n')
}

const declaredIn = (styles: string) => new Set(styles.match(/--sar-[\w-]+(?=:)/g))

it('declares each variable of the kit that a control reads: common/styles/kit.scss lists the controls', () => {
  const ofKit = declaredIn(textOf('node_modules/sard-uniapp/components', /variables\.scss$/))
  const ofApp = declaredIn(textOf(build, /^app\.css$/))
  const read = new Set(textOf(build, /\.css$|^app-service\.js$/).match(/(?<=var\(\s*)--sar-[\w-]+/g))
  expect(read).toContain('--sar-badge-height')
  expect([...read].filter(name => ofKit.has(name) && !ofApp.has(name))).toEqual([])
})

it('gives a page the styles of a component that it loads only when needed', () => {
  expect(textOf(build, /^pages\/tabbar\/index\.css$/)).toContain('.goods-item') // of its blocks
})
