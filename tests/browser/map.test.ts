import type { Page } from 'playwright-core'
import type { MapMarker } from '../../src/components/tmap/types'
import { build } from 'esbuild'
import { expect } from 'vitest'
import { test } from './app'

const home = { latitude: 28.08452, longitude: 112.9127 }
const elsewhere = { lat: 28.09, lng: 112.92 }

/** The map as its component drives it, on a page of its own: the values that are bound, and the calls that come back. */
async function openMap(page: Page) {
  const { outputFiles: [script] } = await build({
    entryPoints: ['src/components/tmap/render/map-module.browser.ts'],
    bundle: true,
    write: false,
    format: 'iife',
    globalName: 'mapModule',
  })
  await page.goto('/demo/maps/api/js')
  await page.setContent('<base href="/"><body><div id="owner"><div id="components-app-map" style="height: 400px"></div></div>')
  await page.addScriptTag({ content: script.text })

  const calls: [name: string, value: any][] = []
  await page.exposeFunction('callMethod', (name: string, value: unknown) => void calls.push([name, value]))
  const bind = (handler: string, value: unknown) => page.evaluate(([handler, value]) => {
    const { callMethod, mapModule } = window as any
    mapModule.default.methods[handler as string](value, undefined, { $el: document.getElementById('owner'), callMethod })
  }, [handler, value])
  const pans = () => calls.filter(([name]) => name === 'onMapPan').map(([, centre]) => centre)
  const ready = async () => {
    await bind('onLocation', home)
    await bind('onMapInfo', { key: 'demo-map-key', type: 'tencent', host: '/demo/maps' })
  }
  return { bind, calls, pans, ready, settled: () => page.waitForTimeout(300) }
}

test('reports where the user moves the map, and not where the app does', async ({ page }) => {
  const { bind, calls, pans, ready, settled } = await openMap(page)
  await ready()
  await expect.poll(() => calls).toEqual([['getMarkerArray', undefined]])

  await bind('onMapCenter', elsewhere)
  await bind('onMapCenter', elsewhere)
  await settled()
  expect(pans()).toEqual([])

  await page.mouse.move(200, 200)
  await page.mouse.down()
  await page.mouse.move(100, 200, { steps: 5 })
  await page.waitForTimeout(100) // held still: the map does not swing on
  await page.mouse.up()
  await expect.poll(() => pans().at(-1)?.longitude).toBeGreaterThan(elsewhere.lng + 0.003)

  await bind('onLocation', home)
  await expect.poll(() => pans().at(-1)?.latitude).toBeCloseTo(home.latitude, 5)
})

test('draws markers with labels that cannot carry code, and says which was tapped', async ({ page }) => {
  const { bind, calls, ready } = await openMap(page)
  await ready()
  await expect.poll(() => calls.length).toBe(1)
  const draw = (...markers: Partial<MapMarker>[]) => bind('onMarkers', [markers.map(marker => ({ ...home, icon: 'tagging', ...marker })), true])

  await draw({ id: 7, title: '<img src=x onerror=alert(1)>茶馆' })
  await page.click('text=<img src=x onerror=alert(1)>茶馆')
  await expect.poll(() => calls.at(-1)).toEqual(['onMarkerClick', 7])

  await draw({ id: 8, title: '茶馆', callout: { content: '面包房' } })
  await page.waitForSelector('text=面包房')
  expect(await page.locator('text=茶馆').count()).toBe(0)
})

test('locates the user first when it is asked to', async ({ page }) => {
  const { bind, calls, ready } = await openMap(page)
  await bind('onAutoLocation', true)
  await ready()
  await expect.poll(() => calls).toEqual([['getLocation', undefined]])
  await bind('onHasInit', true)
  await expect.poll(() => calls.at(-1)![0]).toBe('getMarkerArray')
})

test('can be loaded again when the map script did not arrive', async ({ page }) => {
  const { calls, ready } = await openMap(page)
  await page.route('**/demo/maps/api/js**', route => route.abort(), { times: 1 })
  await ready()
  await expect.poll(() => calls).toEqual([['onMapFailed', undefined]])
  await ready()
  await expect.poll(() => calls.at(-1)![0]).toBe('getMarkerArray')
})
