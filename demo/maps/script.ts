import type { StoredFile } from '../files'
import { fileURLToPath } from 'node:url'
import { buildSync } from 'esbuild'
import { oldestPhones } from '../../build/oldest-phones'

let script: StoredFile | undefined

/** The script that draws the provider's maps, built when it is first asked for. */
export function mapScript(path: string) {
  if (path !== 'demo/maps/api/js')
    return
  return script ??= {
    type: 'text/javascript',
    content: buildSync({
      entryPoints: [fileURLToPath(new URL('./browser/interface.ts', import.meta.url))],
      bundle: true,
      minify: true,
      format: 'iife',
      target: oldestPhones, // or it hides the maps from tests on old phones
      write: false,
    }).outputFiles[0].text,
  }
}
