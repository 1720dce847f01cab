import type { Plugin } from 'vite'
import { readFileSync } from 'node:fs'
import process from 'node:process'

/** Each script by how its public URL ends, and by its name among the phone build's files. */
const scripts = { 'quill.min.js': '__uniappquill.js', 'highlight.min.js': '__uniappquillhighlight.js', 'image-resize.min.js': '__uniappquillimageresize.js' }

const read = (name: string) => readFileSync(`node_modules/@dcloudio/uni-app-vite/lib/template/${name}`)

const publicUrl = new RegExp(`"https://[^"]+/(${Object.keys(scripts).join('|')})"`, 'g')

/** The browser's editor would fetch its scripts from a public host. It gets those that the phone build carries, from the app's own origin. */
export function ownEditor(): Plugin {
  const replaced = new Set<string>()
  return {
    name: 'own-editor',
    apply: () => process.env.UNI_PLATFORM === 'h5',
    transform(code) {
      const own = code.replace(publicUrl, (_, name: keyof typeof scripts) => {
        replaced.add(name)
        return JSON.stringify(scripts[name])
      })
      return own === code ? undefined : { code: own, map: null }
    },
    configureServer({ middlewares }) {
      for (const name of Object.values(scripts))
        middlewares.use(`/${name}`, (_, response) => response.setHeader('content-type', 'text/javascript').end(read(name)))
    },
    generateBundle() {
      const missing = Object.keys(scripts).find(name => !replaced.has(name))
      if (missing)
        this.error(`The editor would fetch ${missing} from a public host: its URL in the runtime has changed.`)
      for (const fileName of Object.values(scripts))
        this.emitFile({ type: 'asset', fileName, source: read(fileName) })
    },
  }
}
